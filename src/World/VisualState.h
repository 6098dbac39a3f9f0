#pragma once
// Temporary changes of a character's look: fading, pulsing in a colour, leaving copies behind.
//
//     update_char_fade(wolf.fade, 8, now);             // once a frame, ...
//     update_status_tint(wolf);                        // ... even when the wolf isn't visible
//     update_after_image(wolf, sprite, view, false);   // before the wolf is drawn, ...
//     draw_after_images(target, wolf, view, hero);     // ... and below it

#include "Graphic/Sprites.h"
#include "Support/Clock.h"
#include "World/WorldView.h"
#include "World/char_type.h"

// Fades by one step, out of 255.
void update_char_fade(char_type::Fade& fade, int step, Milliseconds now);

// Pulses in the colours of the character's states, one after the other.
void update_status_tint(char_type& character);
// Some states make a character grey.
bool IsGrey(const char_type& character);

// How often the character is drawn over itself: some states make soft edges hard that way.
int count_status_overlays(const char_type& character);

void update_after_image(char_type& character, std::shared_ptr<const Sprite> sprite, const WorldView& view,
                        bool isHero);
void draw_after_images(const RenderTarget& target, const char_type& character, const WorldView& view,
                       const char_type& hero);

// Whether the character flinches: the more of its health the blow takes, the likelier.
bool roll_char_hit_reaction(const char_type& character, int damage, int hitPoints, Random& random);
