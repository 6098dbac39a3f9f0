#pragma once
// Pictures that are drawn at another size than their own, frame after frame: each is scaled once, kept while
// it is in use, and painted only where it shows.
//
//     pictures.Draw(target, {x, y, 200, 200}, burst, {.blend = Blend::Glow}); // as draw_texture_quad, smooth
//     pictures.Tidy(); // once a frame

#include "Graphic/Quads.h"

#include <map>
#include <tuple>

class KeptPictures {
public:
    void Draw(const RenderTarget& target, const Box& box, const ImgRecord& picture,
              const QuadStyle& style = {});
    void Tidy(); // forgets what hasn't been drawn for a while

private:
    struct Run {
        int x, y, count;
    };
    struct Kept {
        std::shared_ptr<const PixelBuffer> source; // stays, so that its address means it alone
        PixelBuffer pixels;
        std::vector<Run> runs; // where it isn't empty
        int unused = 0;        // frames
    };
    enum class Use { Cover, Light, DimmingLight }; // the last changes what is under its black as well
    using Key = std::tuple<const PixelBuffer*, int, int, Use>;

    static Kept Scale(const ImgRecord& picture, Size size, Use use);

    std::map<Key, Kept> m_kept;
    std::size_t m_pixels = 0;
};
