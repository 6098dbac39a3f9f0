#pragma once
// Where something is drawn: the picture and the part of it that may change. Every drawing routine clips to
// that part, so a window or a list cuts its content by handing on a narrower target:
//
//     RenderTarget view{picture, GameView};
//     put_rle_sprite(view.Clipped(box), {x, y}, sprite);

#include "Platform/PixelBuffer.h"

inline constexpr Rect FullScreen{0, 0, 800, 600};
inline constexpr Rect GameView{0, 0, 800, 480}; // the world, above the main bar

class RenderTarget {
public:
    explicit RenderTarget(PixelBuffer& picture, Rect clip = FullScreen, bool quads = true)
        : m_picture{&picture}, m_clip{Intersection(clip, picture.bounds())}, m_quads{quads} {}

    PixelBuffer& picture() const { return *m_picture; }
    PixelDepth depth() const { return m_picture->depth(); }
    Rect clip() const { return m_clip; }
    // Whether translucent quads are drawn. The player can switch them off; what then takes their place is up
    // to each feature.
    bool quads() const { return m_quads; }

    RenderTarget Clipped(Rect to) const {
        return RenderTarget{*m_picture, Intersection(m_clip, to), m_quads};
    }

private:
    PixelBuffer* m_picture;
    Rect m_clip;
    bool m_quads;
};
