// A line of text from the kept characters, beside the same line rasterised anew.
#include "Graphic/GlyphPixels.h"
#include "Graphic/Text.h"
#include "Support/TextCode.h"

#include <benchmark/benchmark.h>

namespace {

const std::string Line = FromUtf8("服务器连接中断请重新登录 Level 99 HP 1234/5678");

void Kept(benchmark::State& state, const std::string& codes) {
    CFontMng fonts;
    PixelBuffer picture{{800, 600}, static_cast<PixelDepth>(state.range(0))};
    TextPainter painter{fonts, RenderTarget{picture}};
    for (auto _ : state) painter.Draw({20, 20}, codes + Line);
}

void RasterisedAnew(benchmark::State& state) {
    InstalledFonts fonts;
    auto face = fonts.Find("WenQuanYi Zen Hei Sharp");
    PixelBuffer picture{{800, 600}, static_cast<PixelDepth>(state.range(0))};
    RenderTarget target{picture};
    for (auto _ : state) {
        Point at{20, 20};
        for (auto character : StringToWString(Line)) {
            Size cell{character < 0x80 ? 6 : 12, 12};
            benchmark::DoNotOptimize(face->Rasterise(character, cell, Strokes::Smooth));
            at.x += cell.width;
        }
    }
}

} // namespace

BENCHMARK_CAPTURE(Kept, plain, "")->Arg(32)->Arg(16);
BENCHMARK_CAPTURE(Kept, outlined, "$F$6")->Arg(32)->Arg(16);
BENCHMARK(RasterisedAnew)->Arg(32)->Arg(16);
