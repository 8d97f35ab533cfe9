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

// Paints all sprites that a copy of the template may show. This includes hidden objects, animations, particles, and
// other templates that its fields name. `parent` is the object below which you will place the copy. Its scale decides
// how large the sprites are painted.
Task<> paintAhead(Template what, Ref<SceneObject> parent);
// Paints all sprites that an object of the scene may show.
Task<> paintAhead(Ref<SceneObject> object);
// Paints these sprites for objects that won't stretch or scale them.
Task<> paintAhead(List<Sprite> sprites);

// Waits until all sprites on the screen are painted, even if the loading overlay covers them.
Task<> untilPainted();
