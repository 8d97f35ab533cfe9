// Sprites are painted when they first come onto the screen, and a large one holds up that frame. These paint them earlier, a
// few in each frame, while the loading overlay is up: also those that are hidden, off the screen, or shown only by a clip or
// by particles.
//
//   Loading loading;
//   co_await paintAhead(background, stage);
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"

// What a copy of the template below `parent` will show, and the templates that it names. The parent tells how large that is.
Task<> paintAhead(Template what, Ref<SceneObject> parent);
// What an object in the scene may come to show.
Task<> paintAhead(Ref<SceneObject> object);
// The same while the player is watching: so little in each frame that nothing stutters. It doesn't wait for the last of them,
// and so not at all when little is missing.
Task<> paintUnnoticed(Ref<SceneObject> object, List<Template> later = {});      // `later`: what will be made inside it
// Sprites that code will show at their own size.
Task<> paintAhead(List<Sprite> sprites);
