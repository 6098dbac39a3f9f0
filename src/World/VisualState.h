#pragma once
// What makes a character look different for a while: he fades, pulses in a colour, leaves copies behind.
//
//     update_char_fade(wolf.fade, 8, now);             // with each frame, ...
//     update_status_tint(wolf);                        // ... seen or not
//     update_after_image(wolf, sprite, view, false);   // before he is drawn, ...
//     draw_after_images(target, wolf, view, hero);     // ... and under him

#include "Graphic/Sprites.h"
#include "Support/Clock.h"
#include "World/WorldView.h"
#include "World/char_type.h"

// By a step out of 255.
void update_char_fade(char_type::Fade& fade, int step, Milliseconds now);

// Shows the states that hold him, one pulse after the other.
void update_status_tint(char_type& character);
// Some states take his colours from him.
bool IsGrey(const char_type& character);

// Whom a state holds is drawn once more over himself: his soft edges become hard.
int count_status_overlays(const char_type& character);

void update_after_image(char_type& character, std::shared_ptr<const Sprite> sprite, const WorldView& view,
                        bool isHero);
void draw_after_images(const RenderTarget& target, const char_type& character, const WorldView& view,
                       const char_type& hero);

// Whether he flinches: the more it takes of what he has, the likelier.
bool roll_char_hit_reaction(const char_type& character, int damage, int hitPoints, Random& random);
