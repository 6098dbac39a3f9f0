/*
 * Draws the animated pointer, a one-shot effect and a pulsing direction arrow from one table of
 * cursors indexed by kind. Pointer and effect each have a Playing state, which draw_cursor draws
 * at its current step and then advances through Play, so animations move on only in draw calls.
 * Find refuses unknown kinds and empty sequences, which lets the drawing code index a sequence
 * without checking it again.
 */
#include "Interface/Cursors.h"

#include "Graphic/Quads.h"
#include "Support/At.h"
#include "Support/Direction.h"

#include <algorithm>
#include <utility>

namespace {

void DrawFrame(const RenderTarget& target, const CursorData& cursor, std::size_t frame, Point at,
               Colour colour) {
    if (frame >= cursor.frames.size() || !cursor.frames[frame].pixels) return;
    auto& picture = cursor.frames[frame];
    draw_texture_quad(target, Box::at(at - cursor.tip, picture.size), picture, {.colour = colour});
}

// Without the clamp a negative alpha would wrap in the 8-bit field: -16 would become 240, nearly
// opaque.
Colour Translucent(int alpha) {
    auto colour = White;
    colour.alpha = static_cast<std::uint8_t>(std::clamp(alpha, 0, 255));
    return colour;
}

} // namespace

bool Cursors::load_cursor(const ImageSource& source) {
    auto cursors = ::load_cursor(source);
    if (!cursors) return false;
    m_cursors = std::move(*cursors);
    m_pointer = {.began = m_clock.GetElapsedMs()};
    return true;
}

const CursorData* Cursors::Find(int kind) const {
    if (kind < 0 || kind >= static_cast<int>(m_cursors.size())) return nullptr;
    auto& cursor = At(m_cursors, kind);
    return cursor.sequence.empty() ? nullptr : &cursor;
}

// The kind must be one that Find accepts. The next delay counts from now, so a slow frame holds
// the animation up instead of skipping steps. With 3 steps, step 2 becomes (2 + 1) % 3 = 0, and
// that wrap gives false.
bool Cursors::Play(Playing& playing) const {
    auto& cursor = *Find(playing.kind);
    auto now = m_clock.GetElapsedMs();
    if (now < playing.began + cursor.delay) return true;
    playing.began = now;
    playing.step = (playing.step + 1) % cursor.sequence.size();
    return playing.step != 0;
}

void Cursors::set_pointer_kind(int kind) {
    // Setting the same kind on every frame mustn't restart its animation.
    if (m_pointer.kind != kind) m_pointer = {.kind = kind, .began = m_clock.GetElapsedMs()};
}

void Cursors::PlayEffect(int kind, Point at) {
    m_effect = {.kind = kind, .began = m_clock.GetElapsedMs()};
    m_effectAt = at;
}

void Cursors::draw_cursor(const RenderTarget& target, Point pointer) {
    if (follow) {
        set_pointer_kind(CursorKind::Plain);
        m_effectAt = pointer;
    }
    if (auto* cursor = m_effect.kind == CursorKind::Plain ? nullptr : Find(m_effect.kind)) {
        // Step 0 has alpha 192, step 4 has 128, and from step 12 on nothing is visible.
        auto fading = Translucent(192 - 16 * static_cast<int>(m_effect.step));
        DrawFrame(target, *cursor, cursor->sequence[m_effect.step], m_effectAt, fading);
        if (!Play(m_effect)) m_effect = {};
    }
    if (auto* cursor = Find(m_pointer.kind)) {
        int higher = m_pointer.kind == CursorKind::Lit ? 1 : 0;
        DrawFrame(target, *cursor, cursor->sequence[m_pointer.step], pointer - Point{0, higher},
                  cursor->colour);
        Play(m_pointer);
    }
}

void Cursors::draw_direction_arrow(const RenderTarget& target, Point hero, Point pointer) {
    auto* cursor = Find(CursorKind::Direction);
    if (!cursor) return;
    auto now = m_clock.GetElapsedMs();
    if (now >= m_arrowBegan + cursor->delay) {
        m_arrowBegan = now;
        // The alpha turns round at 200 and at 0 but is drawn as 160 at most, so the arrow rests at
        // its strongest for a while.
        m_arrowAlpha += m_arrowFades ? -10 : 10;
        if (m_arrowAlpha <= 0) m_arrowFades = false;
        if (m_arrowAlpha > 199) m_arrowFades = true;
    }
    int direction = GetDirectionToPoint(hero, pointer);
    // A new direction makes the arrow brighten again from its current alpha.
    if (std::exchange(m_arrowDirection, direction) != direction) m_arrowFades = false;
    DrawFrame(target, *cursor, static_cast<std::size_t>(direction), hero,
              Translucent(std::min(m_arrowAlpha, 160)));
}
