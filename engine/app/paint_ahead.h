// Paints sprites before they are shown. A sprite is usually painted when it first comes onto the screen. Many small
// ones then make that frame long, and large ones look coarse for a few frames. These functions avoid that: they paint
// while frames have time to spare, and end when all is painted. Code that opens a screen waits for them behind the
// loading overlay:
//
//   Loading loading;
//   co_await paintAhead(background, stage);
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"

// Paints all that a copy of the template may show, also what is hidden at first, what appears only in animations and
// particles, and the other templates that its fields name. The copy will be placed below `parent`, whose scale
// decides how large the sprites will be.
Task<> paintAhead(Template what, Ref<SceneObject> parent);
// The same for an object that is in the scene already.
Task<> paintAhead(Ref<SceneObject> object);
// Paints sprites at their own size.
Task<> paintAhead(List<Sprite> sprites);

// Waits only for what is on the screen now, even if the loading overlay covers it.
Task<> untilPainted();
