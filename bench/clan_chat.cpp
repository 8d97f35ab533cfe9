// With 200 messages in the clan's chat, a new one costs no frame above 16 ms. Painting and drawing count.
#include <benchmark/benchmark.h>

#include "bench/client.h"
#include "engine/ui/scroll_view.h"
#include "game/clans/chat/clan_chat_page.h"
#include "game/clans/clan_controller.h"

namespace {
constexpr size_t messages = 200;

void newMessageInFullChat(benchmark::State& state) {
  Client client;
  for (size_t i = 0; i < messages; ++i) client.server().order(i % 4 ? "mate msg" : "mate tokens_buy");
  client.person.step("tap clanTab");
  client.person.step("wait ChatRow");
  auto& chat = Scene::current().root().first<ClanChatPage>()->object();
  for (size_t page = 0; page < messages && chat.all<ChatRow>().size() < messages; ++page) {
    chat.first<ScrollView>()->setVerticalShare(1);
    client.person.step("pass 0.5");
  }
  chat.first<ScrollView>()->setVerticalShare(0);

  Renderer renderer({.pixels = Screen::design, .offscreen = true});
  Scene::current().needsDrawing = true;
  renderer.drawScene();
  double longest = 0;
  Journey watched([&](double length) {
    double before = threadCpuMilliseconds();
    gameClock.advance(length);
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
