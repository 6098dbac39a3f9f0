#pragma once
// Keeps scaled copies of pictures that are drawn at another size in every frame. Each is scaled once and
// freed when it hasn't been used for a while. Only its visible pixels are painted.
//
//     pictures.Draw(target, {x, y, 200, 200}, burst, {.blend = Blend::Glow}); // like draw_texture_quad
//     pictures.Tidy(); // once a frame

#include "Graphic/Quads.h"

#include <map>
#include <tuple>

class KeptPictures {
public:
    void Draw(const RenderTarget& target, const Box& box, const ImgRecord& picture,
              const QuadStyle& style = {});
    void Tidy(); // frees pictures that haven't been drawn for a while

private:
    enum class Use { Cover, Light, DimmingLight }; // DimmingLight also changes what is below black pixels
    struct Run {
        int x, y, count;
        std::size_t first; // index of its first pixel
    };
    struct Kept {
        std::shared_ptr<const PixelBuffer> source; // kept, so that no other picture can get the same address
        std::vector<Run> runs = {};                // the visible parts
        std::vector<std::uint32_t> pixels = {};    // the pixels of all runs
        int unused = 0;                            // for how many frames it hasn't been drawn

        void KeepRuns(const std::uint32_t* row, int y, int width, Use use);
    };
    using Key = std::tuple<const PixelBuffer*, int, int, Use>;

    static void Scale(Kept& kept, Size size, Use use);
    static void Paint(const RenderTarget& target, Point at, const Kept& kept, const QuadStyle& style);
    void Forget(int unused); // frees what hasn't been drawn for more than this many frames

    std::map<Key, Kept> m_kept;
    std::size_t m_pixels = 0;
};
