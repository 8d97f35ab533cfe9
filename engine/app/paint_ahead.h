// Sprites are painted when they first come onto the screen: many small ones hold up that frame, and large ones are
// coarse at first. These paint them earlier, in the time that frames have to spare: also those that are hidden, off the
// screen, or shown only by a clip or by particles. Behind the loading overlay it is worth waiting for them.
//
//   Loading loading;
//   co_await paintAhead(background, stage);
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"

// What a copy of the template below `parent` will show, and the templates that it names. The parent tells how large
// that is.
Task<> paintAhead(Template what, Ref<SceneObject> parent);
// What an object in the scene may come to show.
Task<> paintAhead(Ref<SceneObject> object);
// Sprites that code will show at their own size.
Task<> paintAhead(List<Sprite> sprites);
// No more than what is on the screen now, also under the overlay.
Task<> untilPainted();
