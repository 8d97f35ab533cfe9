#include "game/publisher/consent/script_converters.h"

#include <algorithm>

#include <unicode/ubidi.h>
#include <unicode/unistr.h>
#include <unicode/ushape.h>

#include "engine/core/text.h"

namespace {
using Letters = std::u16string;
constexpr size_t none = Letters::npos;

constexpr size_t longCompanyName = 12;   // in letters

// Hindi signs. A virama joins the consonant before it to the one after it. An "r" with a virama is called a reph.
// It is written above the following syllable.
constexpr char16_t shortI = u'ि', virama = u'्';
constexpr std::u16string_view reph = u"र्", vowelSigns = u"ािीुूृेैोौं:ँॅ";

// The letters by which Kruti fonts draw a short "i" and a reph.
constexpr char16_t krutiShortI = u'f', krutiReph = u'Z';

// The forms of the Arabic letter tah.
constexpr std::u16string_view tahForms = u"\u0637\uFEC1\uFEC2\uFEC3\uFEC4";

// Pairs of texts, separated by spaces: the second text replaces the first one. These pairs replace a Hindi letter
// and the dot below it (nukta) by a single character.
constexpr std::string_view nuktaPairs =
    "\u0915\u093C \u0958 \u0916\u093C \u0959 \u0917\u093C \u095A \u091C\u093C \u095B \u0921\u093C \u095C "
    "\u0922\u093C \u095D \u092B\u093C \u095E \u092F\u093C \u095F \u0928\u093C \u0929 \u0930\u093C \u0931";

// Pairs of texts, separated by spaces: the second text replaces the first one. The font of the window draws Hindi
// letters in place of Latin ones: for a "d", it draws "क". So the pair "क d" replaces the Hindi letter by the Latin
// one. A group of letters comes before its single letters, because otherwise "त" would also be replaced inside
// "त्र".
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

// Replaces letters everywhere in `text`. For example, the pairs "a b c d" replace first each "a" by "b", and then
// each "c" by "d".
void ReplacePairs(Letters& text, std::string_view pairs) {
  while (!pairs.empty()) {
    auto from = LettersOf(takePart(pairs, ' '));
    auto to = LettersOf(takePart(pairs, ' '));

    // The search continues behind the replacement, so a pair doesn't replace its own result.
    size_t at = text.find(from);
    while (at != none) {
      text.replace(at, from.size(), to);
      at = text.find(from, at + to.size());
    }
  }
}

// Replaces the first, third, fifth … mark by `opening`, and the others by `closing`.
void ReplaceQuotes(Letters& text, char16_t mark, char16_t opening, char16_t closing) {
  bool isOpening = true;
  for (auto& letter : text) {
    if (letter != mark) continue;
    letter = isOpening ? opening : closing;
    isOpening = !isOpening;
  }
}

// Hindi consonants can be joined by viramas. Returns the first consonant of the group that ends at `last`.
size_t FirstJoinedConsonant(const Letters& text, size_t last) {
  size_t first = last;
  while (first >= 2 && text[first - 1] == virama) first -= 2;      // over the virama to the consonant before it
  return first;
}

// In Hindi, the sign for a short "i" is typed after its consonant, but drawn before it. Kruti fonts need it where
// it is drawn: "द" + "ि" becomes "f" + "द".
void MoveShortI(Letters& text) {
  size_t sign = text.find(shortI, 1);  // a sign at the very beginning has no consonant
  while (sign != none) {
    size_t firstConsonant = FirstJoinedConsonant(text, sign - 1);
    text.erase(sign, 1);
    text.insert(firstConsonant, 1, krutiShortI);
    sign = text.find(shortI, sign + 1);
  }
}

// Returns the end of the syllable that begins with this consonant. Its vowel signs belong to the syllable, too.
size_t SyllableEnd(const Letters& text, size_t consonant) {
  return std::min(text.find_first_not_of(vowelSigns, consonant + 1), text.size());
}

// Moves each reph from the beginning of its syllable to the end, where Kruti fonts need it: "र्" + "ते" becomes
// "ते" + "Z". A reph is an "r" that is drawn above the syllable.
void MoveReph(Letters& text) {
  size_t found = text.find(reph);
  while (found != none) {
    bool hasSyllable = found + reph.size() < text.size();
    if (!hasSyllable) return;

    text.erase(found, reph.size());
    size_t syllableEnd = SyllableEnd(text, /*consonant=*/found);
    text.insert(syllableEnd, 1, krutiReph);
    found = text.find(reph, syllableEnd);
  }
}

// Puts the letters of an Arabic line in the order in which they are drawn from left to right, and in the forms
// that join them to their neighbours. Also removes vowel marks, and writes digits in the Arabic script.
Letters ShapeLine(const Letters& line) {
  constexpr uint32_t options =
      U_SHAPE_LETTERS_SHAPE | U_SHAPE_TASHKEEL_RESIZE | U_SHAPE_DIGITS_EN2AN | U_SHAPE_DIGIT_TYPE_AN;
  UErrorCode error = U_ZERO_ERROR;
  auto capacity = static_cast<int32_t>(line.size());

  Letters joined(line.size(), 0);
  auto joinedLength = u_shapeArabic(line.data(), capacity, joined.data(), capacity, options, &error);

  Letters ordered(line.size(), 0);
  icu::LocalUBiDiPointer order(ubidi_open());
  ubidi_setPara(order.getAlias(), joined.data(), joinedLength, UBIDI_RTL, nullptr, &error);
  auto orderedLength = ubidi_writeReordered(order.getAlias(), ordered.data(), capacity, UBIDI_DO_MIRRORING, &error);

  if (U_FAILURE(error)) return line;  // unchanged
  return ordered.substr(0, static_cast<size_t>(orderedLength));
}

Text ShapeLine(std::string_view line) { return TextOf(ShapeLine(LettersOf(line))); }

// Begins a new line with the word whose leftmost letter is at `leftEnd`. The space before the word also moves to
// the new line. Does nothing if `leftEnd` is `none`.
void BreakLineLeftOf(Letters& text, size_t leftEnd) {
  if (leftEnd != none && leftEnd > 0) text.insert(leftEnd - 1, 1, u'\n');
}

// Begins a new line behind the word whose rightmost letter is at `rightEnd`. Does nothing if `rightEnd` is `none`.
void BreakLineRightOf(Letters& text, size_t rightEnd) {
  if (rightEnd != none) text.insert(rightEnd + 1, 1, u'\n');
}

// Splits the Arabic description in the consent window into lines, because the window doesn't wrap this text. One
// line ends after the word for "terms", and the next one after the company's name.
//
// Arabic is read from right to left, but `text` holds the letters from left to right. So it begins with the end of
// the sentence: "end Company middle terms beginning". This function splits it into these lines:
//
//   end
//   Company middle
//   terms beginning
//
// Call ReverseLines() afterwards, so that the beginning of the sentence is in the first line.
void SplitDescription(Letters& text, const Letters& companyName) {
  // A line must end after the company's name. In Arabic, that is to the left of the name. No other part of the text
  // is written in Latin letters, so one letter is enough to find the name.
  size_t leftEndOfName = companyName.empty() ? none : text.find(companyName.front());
  BreakLineLeftOf(text, leftEndOfName);

  // A long name gets a line of its own.
  bool isLongName = companyName.size() >= longCompanyName;
  size_t rightEndOfName = isLongName ? text.rfind(companyName.back()) : none;
  BreakLineRightOf(text, rightEndOfName);

  // Another line ends after the word for "terms", so also to the left of it. Find the word by the letter tah, which
  // no other word contains. It is the leftmost letter of the word.
  size_t leftEndOfTerms = text.find_first_of(tahForms);
  BreakLineLeftOf(text, leftEndOfTerms);
}

// Reverses the order of the lines: "a\nb\nc" becomes "c\nb\na\n".
Text ReverseLines(std::string_view text) {
  Text reversed;
  while (!text.empty()) {
    Text line(takePart(text, '\n'));
    reversed = line + "\n" + reversed;
  }
  return reversed;
}
}  // namespace

Text TextRtlConverter::SwitchRTL(std::string_view text) {
  Text reversed;
  return icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())})
      .reverse()
      .toUTF8String(reversed);
}

Text ArabicShaper::Shape(std::string_view text) {
  Text shaped = ShapeLine(takePart(text, '\n'));
  while (!text.empty()) shaped += "\n" + ShapeLine(takePart(text, '\n'));
  return shaped;
}

// Shapes the description in the consent window, and splits it into short lines.
Text ArabicShaper::ShapeInLines(std::string_view text, std::string_view companyName) {
  auto shaped = LettersOf(Shape(text));
  SplitDescription(shaped, LettersOf(companyName));

  // `shaped` contains the letters from left to right, but an Arabic sentence begins at the right. So its beginning
  // is in the last line. Put this line first.
  return ReverseLines(TextOf(shaped));
}

Text UnicodeToKruti::Convert(std::string_view text) {
  auto letters = LettersOf(text);
  ReplaceQuotes(letters, u'\'', u'^', u'*');
  ReplaceQuotes(letters, u'"', u'ß', u'Þ');
  ReplacePairs(letters, nuktaPairs);
  MoveShortI(letters);
  MoveReph(letters);
  ReplacePairs(letters, glyphPairs);
  return TextOf(letters);
}
