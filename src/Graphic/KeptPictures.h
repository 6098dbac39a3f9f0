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
    enum class Use { Cover, Light, DimmingLight }; // the last changes what is under its black as well
    struct Run {
        int x, y, count;
        std::size_t first; // of its pixels
    };
    struct Kept {
        std::shared_ptr<const PixelBuffer> source; // stays, so that its address means it alone
        std::vector<Run> runs = {};                // where it isn't empty
        std::vector<std::uint32_t> pixels = {};    // of all runs
        int unused = 0;                            // frames

        void KeepRuns(const std::uint32_t* row, int y, int width, Use use);
    };
    using Key = std::tuple<const PixelBuffer*, int, int, Use>;

    static void Scale(Kept& kept, Size size, Use use);
    static void Paint(const RenderTarget& target, Point at, const Kept& kept, const QuadStyle& style);
    void Forget(int unused); // what hasn't been drawn for more frames than these

    std::map<Key, Kept> m_kept;
    std::size_t m_pixels = 0;
};
