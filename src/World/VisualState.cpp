/*
 * Changes and draws the passing looks of a character, whose state lives in the character itself as
 * fade, tint and trail. The fade waits for its interval on the clock, while the tint moves on with
 * each call, so its pace depends on how often it is called. The trail is filled by
 * update_after_image and read by draw_after_images, and both ignore a motion speed of 10 or more.
 * The roll for flinching stands apart and changes nothing in the character.
 */
#include "World/VisualState.h"

#include <algorithm>

// The counter's sign gives the direction: below 0 it climbs and the character appears, above 0 it
// sinks and the character vanishes. A rest smaller than a step ends the fade early: with step 8,
// -15 becomes -7 and so 0 at once, while 15 becomes 7 and so Gone.
void update_char_fade(char_type::Fade& fade, int step, Milliseconds now) {
    if (!fade.running()) return;
    const bool appears = fade.counter < 0;
    fade.alpha = appears ? 255 + fade.counter : fade.counter;
    if (now < fade.time + fade.interval) return;

    fade.time = now;
    if (appears) {
        fade.counter += step;
        if (fade.counter > -step) fade.counter = 0;
    } else {
        fade.counter -= step;
        if (fade.counter < step) fade.counter = char_type::Fade::Gone;
    }
}

namespace {

std::optional<Colour> ColourOfStatus(std::size_t status) {
    constexpr std::pair<std::size_t, std::uint32_t> colours[] = {
        {0, 0xFF00B400}, {1, 0xFFC400FF}, {9, 0xFF202020}, {11, 0xFF0000FF}};
    for (auto [number, colour] : colours)
        if (number == status) return Argb(colour);
    return {};
}

} // namespace

// Only one state pulses at a time. The intensity climbs by 32 up to 255, then falls to -1 and -33,
// which ends the pulse and hands over to the next state in the ring. Below 0 the alpha stays 0.
void update_status_tint(char_type& character) {
    auto& tint = character.tint;
    const auto& status = character.effects.status;
    for (std::size_t i = 0; i < status.size(); ++i) {
        const auto next = (tint.shown + i) % status.size();
        const auto colour = ColourOfStatus(next);
        if (status[next] <= 0 || !colour) continue;

        tint.shown = next;
        tint.intensity = std::min(tint.intensity + (tint.falling ? -32 : 32), 255);
        tint.status = *colour;
        tint.status.alpha = static_cast<std::uint8_t>(std::max(tint.intensity, 0));
        if (tint.intensity == 255) tint.falling = true;
        if (tint.intensity <= -32) {
            tint.falling = false;
            tint.shown = (next + 1) % status.size();
        }
        return;
    }
    tint.status.alpha = 0;
    tint.intensity = 0;
}

bool IsGrey(const char_type& character) {
    return character.effects.Has(State::Petrified) || character.effects.Has(State::Grey);
}

int count_status_overlays(const char_type& character) {
    const Point at = character.screen();
    if (at.x < 0 || at.x > FullScreen.right || at.y < 0 || at.y > FullScreen.bottom) return 0;
    return character.effects.Has(State::Grey) + character.effects.Has(State::Petrified);
}

void update_after_image(char_type& character, std::shared_ptr<const Sprite> sprite, const WorldView& view,
                        bool isHero) {
    constexpr int step = 12;
    auto& trail = character.trail;
    if (character.motion.speed >= 10) return;
    const AfterImage::Copy place{character.screen(), view.camera, std::move(sprite)};
    switch (character.animation.action) {
    case Action::Dashing:
        if (!view.afterImages) break;
        if (!trail) {
            trail = std::make_unique<AfterImage>();
            trail->InitAfterImage(place, step);
        }
        trail->PushAfterImage(place, isHero);
        break;
    case Action::Standing:
        if (trail) trail->FollowAfterImage(place, isHero);
        break;
    case Action::Walking:
    case Action::Running:
    case Action::Rushing:
        trail.reset();
        break;
    // Other actions, such as an attack, keep the trail, but draw_after_images doesn't show it
    // until the character dashes or stands.
    default:
        break;
    }
}

void draw_after_images(const RenderTarget& target, const char_type& character, const WorldView& view,
                       const char_type& hero) {
    const int action = character.animation.action;
    const bool dashes = action == Action::Dashing && view.afterImages;
    if (!character.trail || character.motion.speed >= 10 || (!dashes && action != Action::Standing)) return;

    const auto half = [](Point way) { return Point{way.x / 2, way.y / 2}; };
    const bool isHero = &character == &hero;
    const Point now = character.screen();
    for (int i = 1; i < AfterImage::Count; ++i) {
        // The oldest copy lies lowest, except when the hero has stopped and the copies catch up.
        const int slot = isHero && !dashes ? i : AfterImage::Count - i;
        const auto& [screen, camera, sprite] = character.trail->place(slot);
        // How far the camera has moved since the copy was made. Subtracting it keeps the copy at
        // its spot on the ground.
        const Point scrolled = view.camera - camera;
        Point at = character.trail->GetAfterImage(slot);
        if (dashes && !isHero) at = at - half(scrolled);
        if (!dashes && !isHero) at = screen - scrolled;
        if (!dashes && at == now) continue; // the copies have caught up
        if (!dashes && !isHero && hero.animation.action == Action::Standing) at = screen + half(now - screen);
        // The last number is transparency, so older copies are fainter: 41 for slot 1, 83 for slot
        // 2.
        if (sprite) put_rle_sprite_trans(target, at, *sprite, 42 * slot - 1);
    }
}

// The first limit that the damage exceeds decides, and the odds halve from one limit to the next.
// With 400 hit points, damage over 40 gives 1 in 1, over 20 1 in 2, over 13 1 in 4, over 10 1 in
// 8, and 10 or less never makes the character flinch.
bool roll_char_hit_reaction(const char_type& character, int damage, int hitPoints, Random& random) {
    int chances = 0;
    for (int part : {10, 20, 30, 40}) {
        if (damage > hitPoints / part) {
            bool flinches = random.Below(1 << chances) == 0;
            // In an animal's shape the character flinches less often.
            return flinches && (character.identity.essen_flag <= 0 || random.Below(4) == 0);
        }
        ++chances;
    }
    return false;
}
