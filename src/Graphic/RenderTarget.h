#pragma once
// A picture to draw into, and the part of it that may change. All drawing functions clip to that part, so a
// window or a list clips its content by passing on a narrower target:
//
//     RenderTarget view{picture, GameView};
//     put_rle_sprite(view.Clipped(box), {x, y}, sprite);

#include "Platform/PixelBuffer.h"

#include <functional>

class Bands;

inline constexpr Rect FullScreen{0, 0, 800, 600};
inline constexpr Rect GameView{0, 0, 800, 480}; // the world, above the main bar

class RenderTarget {
public:
    explicit RenderTarget(PixelBuffer& picture, Rect clip = FullScreen, bool quads = true)
        : m_picture{&picture}, m_clip{Intersection(clip, picture.bounds())}, m_quads{quads} {}

    PixelBuffer& picture() const {
        if (m_bands) Finish(); // whoever gets the pixels must see everything drawn so far
        return *m_picture;
    }
    PixelDepth depth() const { return m_picture->depth(); }
    Rect clip() const { return m_clip; }
    // Whether there is time for translucent quads. The player can switch them off: then effects are opaque and have
    // no light, and neither the screen nor the map fades.
    bool quads() const { return m_quads; }

    RenderTarget Clipped(Rect to) const {
        RenderTarget part = *this;
        part.m_clip = Intersection(m_clip, to);
        return part;
    }

    // Paints within the clipped part, perhaps later and on several cores (Bands.h). Everything that the
    // painter uses must stay unchanged until the scene is finished.
    using Painter = std::function<void(const RenderTarget&)>;
    template <typename Function>
    void Paint(Function paint) const {
        m_bands ? PaintLater(std::move(paint)) : paint(*this);
    }
    // Work that must be done before anything is painted, on any core.
    template <typename Function>
    void Prepare(Function prepare) const {
        m_bands ? PrepareLater(std::move(prepare)) : prepare();
    }
    RenderTarget Shared(Bands& bands) const {
        RenderTarget shared = *this;
        shared.m_bands = &bands;
        return shared;
    }

private:
    void PaintLater(Painter paint) const;
    void PrepareLater(std::function<void()> prepare) const;
    void Finish() const;

    PixelBuffer* m_picture;
    Rect m_clip;
    bool m_quads;
    Bands* m_bands = nullptr;
};
