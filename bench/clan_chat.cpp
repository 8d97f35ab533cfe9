// Measures the longest frame when a new message arrives in a clan's chat that already shows 200 messages. It should
// take at most 16 ms, with painting and drawing.
#include <benchmark/benchmark.h>

#include "bench/client.h"
#include "engine/ui/scroll_view.h"
#include "game/clans/chat/clan_chat_page.h"
#include "game/clans/clan_controller.h"

namespace {
constexpr size_t messages = 200;
constexpr float top = 1, bottom = 0;  // for ScrollView::setVerticalShare()

// Fills the clan's chat with messages, opens it, and scrolls until all of them are loaded. Returns the page of the
// chat.
SceneObject& openFullChat(Client& client) {
  for (size_t i = 0; i < messages; ++i) {
    // Every fourth message reports a purchase, which has another kind of row.
    bool isText = i % 4 != 0;
    client.server().order(isText ? "mate msg" : "mate tokens_buy");
  }

  client.person.step("tap clanTab");
  client.person.step("wait ChatRow");
  auto& chat = Scene::current().root().first<ClanChatPage>()->object();

  // The chat loads older messages when it is scrolled to the top.
  for (size_t page = 0; page < messages; ++page) {
    if (chat.all<ChatRow>().size() >= messages) break;
    chat.first<ScrollView>()->setVerticalShare(top);
    client.person.step("pass 0.5");
  }
  chat.first<ScrollView>()->setVerticalShare(bottom);  // where new messages appear
  return chat;
}

void newMessageInFullChat(benchmark::State& state) {
  Client client;
  auto& chat = openFullChat(client);

  // The first frame paints everything, so it isn't measured.
  Renderer renderer({.pixels = Screen::design, .offscreen = true});
  Scene::current().needsDrawing = true;
  renderer.drawScene();

  double longest = 0;
  Journey watched([&](double seconds) {
    double before = threadCpuMilliseconds();
    gameClock.advance(seconds);
    Scene::current().frame();
    renderer.drawScene();
    longest = std::max(longest, threadCpuMilliseconds() - before);
  });
  for (auto _ : state) {
    client.server().order("mate msg");
    ClanController::Instance->CheckNewMessages();
    watched.step("pass 0.5");
  }
  state.counters["rows"] = static_cast<double>(chat.all<ChatRow>().size());
  state.counters["longest_ms"] = longest;
}
BENCHMARK(newMessageInFullChat)->Unit(benchmark::kMillisecond)->Iterations(5);
}  // namespace
