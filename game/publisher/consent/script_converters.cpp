#include "game/publisher/consent/script_converters.h"

#include <algorithm>

#include <unicode/ubidi.h>
#include <unicode/unistr.h>
#include <unicode/ushape.h>

#include "engine/core/text.h"

namespace {
using Letters = std::u16string;
constexpr size_t none = Letters::npos;

constexpr size_t longCompanyName = 12;
constexpr char16_t shortI = u'ि', virama = u'्';
constexpr std::u16string_view reph = u"र्", vowelSigns = u"ािीुूृेैोौं:ँॅ";
constexpr std::u16string_view tahForms = u"\u0637\uFEC1\uFEC2\uFEC3\uFEC4";

// Pairs, with a blank between all words; they are applied in this order.
constexpr std::string_view nuktaPairs =
    "\u0915\u093C \u0958 \u0916\u093C \u0959 \u0917\u093C \u095A \u091C\u093C \u095B \u0921\u093C \u095C "
    "\u0922\u093C \u095D \u092B\u093C \u095E \u092F\u093C \u095F \u0928\u093C \u0929 \u0930\u093C \u0931";
constexpr std::string_view glyphPairs =
    "‘ ^ ’ * “ Þ ” ß ( ¼ ) ½ { ¿ } À = ¾ । A ? \\ - & , ] . - ० å १ ƒ २ „ ३ … ४ † ५ ‡ ६ ˆ ७ ‰ ८ Š ९ ‹ "
    "\u095E् ¶+ \u0958 d+ \u0959 [k+ \u095A x+ \u095B् T+ \u095B t+ \u095C M+ \u095D <+ \u095E Q+ \u095F ;+ \u0931 j+ "
    "\u0929 u+ "
    "त्त् Ù त्त Ùk क्त Dr दृ – कृ — ह्न à ह्य á हृ â ह्म ã ह्र ºz ह् º द्द í क्ष् { क्ष {k त्र् « त्र = ज्ञ K "
    "छ्य Nî ट्य Vî ठ्य Bî ड्य Mî ढ्य <î द्य | द्व } श्र J ट्र Vª ड्र Mª ढ्र <ªª छ्र Nª क्र Ø फ्र Ý द्र æ प्र ç ग्र xz रु # रू : ्र z "
    "ओ vks औ vkS आ vk अ v ई bZ इ b उ m ऊ Å ऐ ,s ए , ऋ _ "
    "क् D क d ख् [ ख [k ग् X ग x घ् ? घ ?k ङ ³ च् P च p छ N ज् T ज t झ् ÷ झ > ञ ¥ "
    "ट्ट ê ट्ठ ë ट V ठ B ड्ड ì ड्ढ ï ड M ढ < ण् . ण .k त् R त r थ् F थ Fk द्ध ) द n ध् / ध /k न् U न u "
    "प् I प i फ् ¶ फ Q ब् C ब c भ् H भ Hk म् E म e य् ¸ य ; र j ल् Y ल y ळ G व् O व o श् ' श 'k ष् \" ष \"k स् L स l ह g "
    "ऑ v‚ ॉ ‚ ो ks ौ kS ा k ी h ु q ू w ृ ` े s ै S ं a ँ ¡ ः % ॅ W ऽ · ् ~";

Letters LettersOf(std::string_view text) {
  auto unicode = icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())});
  return {unicode.getBuffer(), static_cast<size_t>(unicode.length())};
}

Text TextOf(const Letters& letters) {
  Text text;
  return icu::UnicodeString(letters.data(), static_cast<int32_t>(letters.size())).toUTF8String(text);
}

// What a pair has written is not looked at again by the same pair.
void ApplyPairs(Letters& text, std::string_view pairs) {
  while (!pairs.empty()) {
    auto from = LettersOf(takePart(pairs, ' '));
    auto to = LettersOf(takePart(pairs, ' '));
    for (size_t at = 0; (at = text.find(from, at)) != none; at += to.size()) text.replace(at, from.size(), to);
  }
}

void Alternate(Letters& text, char16_t mark, char16_t opening, char16_t closing) {
  for (auto& letter : text)
    if (letter == mark) letter = std::exchange(opening, std::exchange(closing, opening));
}

// It is written before its consonant, and before the whole conjunct that this ends.
void MoveShortI(Letters& text) {
  for (size_t at = 1; (at = text.find(shortI, at)) != none; ++at) {
    size_t start = at - 1;
    while (start >= 2 && text[start - 1] == virama) start -= 2;
    text.erase(at, 1).insert(start, 1, u'f');
  }
}

// It is written after its syllable.
void MoveReph(Letters& text) {
  for (size_t at = 0; (at = text.find(reph, at)) != none && at + reph.size() < text.size();) {
    text.erase(at, reph.size());
    at = std::min(text.find_first_not_of(vowelSigns, at + 1), text.size());
    text.insert(at, 1, u'Z');
  }
}

Letters ShapeLine(const Letters& line) {
  constexpr uint32_t options =
      U_SHAPE_LETTERS_SHAPE | U_SHAPE_TASHKEEL_RESIZE | U_SHAPE_DIGITS_EN2AN | U_SHAPE_DIGIT_TYPE_AN;
  UErrorCode error = U_ZERO_ERROR;
  auto room = static_cast<int32_t>(line.size());
  Letters shaped(line.size(), 0), seen(line.size(), 0);
  auto length = u_shapeArabic(line.data(), room, shaped.data(), room, options, &error);
  icu::LocalUBiDiPointer order(ubidi_open());
  ubidi_setPara(order.getAlias(), shaped.data(), length, UBIDI_RTL, nullptr, &error);
  length = ubidi_writeReordered(order.getAlias(), seen.data(), room, UBIDI_DO_MIRRORING, &error);
  return U_SUCCESS(error) ? seen.substr(0, static_cast<size_t>(length)) : line;
}

void BreakAheadOf(Letters& text, size_t anchor) {
  if (anchor != none && anchor > 0) text.insert(anchor - 1, 1, u'\n');
}
}  // namespace

Text TextRtlConverter::SwitchRTL(std::string_view text) {
  Text reversed;
  return icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())})
      .reverse()
      .toUTF8String(reversed);
}

Text ArabicShaper::Shape(std::string_view text) {
  Text shaped = TextOf(ShapeLine(LettersOf(takePart(text, '\n'))));
  return text.empty() ? shaped : shaped + "\n" + Shape(text);
}

// As it is seen, the beginning of the sentence stands at the right end: the last piece is the first line.
Text ArabicShaper::ShapeInLines(std::string_view text, std::string_view companyName) {
  auto seen = LettersOf(Shape(text));
  auto name = LettersOf(companyName);
  if (!name.empty()) BreakAheadOf(seen, seen.find(name.front()));
  if (name.size() >= longCompanyName)
    if (auto last = seen.rfind(name.back()); last != none) seen.insert(last + 1, 1, u'\n');
  BreakAheadOf(seen, seen.find_first_of(tahForms));

  Text lines, pieces = TextOf(seen);
  for (std::string_view rest = pieces; !rest.empty();) lines = Text(takePart(rest, '\n')) + "\n" + lines;
  return lines;
}

Text UnicodeToKruti::Convert(std::string_view text) {
  auto letters = LettersOf(text);
  Alternate(letters, u'\'', u'^', u'*');
  Alternate(letters, u'"', u'ß', u'Þ');
  ApplyPairs(letters, nuktaPairs);
  MoveShortI(letters);
  MoveReph(letters);
  ApplyPairs(letters, glyphPairs);
  return TextOf(letters);
}
