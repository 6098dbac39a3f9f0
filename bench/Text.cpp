// Compares drawing a line of text from kept characters with only rasterising it again.
#include "Graphic/Text.h"
#include "Support/TextCode.h"

#include <benchmark/benchmark.h>

namespace {

// Kept draws this mixed line with one CFontMng for the whole run, so later iterations find
// characters from earlier ones, while RasterisedAnew renders each character again and draws
// nothing.
const std::string Line = FromUtf8("服务器连接中断请重新登录 Level 99 HP 1234/5678");

void Kept(benchmark::State& state, const std::string& codes) {
    CFontMng fonts;
    // The argument, 32 or 16, is cast directly, so the values of PixelDepth must be the bits per
    // pixel.
    PixelBuffer picture{{800, 600}, static_cast<PixelDepth>(state.range(0))};
    TextPainter painter{fonts, RenderTarget{picture}};
    for (auto _ : state) painter.Draw({20, 20}, codes + Line);
}

void RasterisedAnew(benchmark::State& state) {
    InstalledFonts fonts;
    auto face = fonts.Find("WenQuanYi Zen Hei Sharp");
    for (auto _ : state) {
        for (auto character : StringToWString(Line)) {
            // ASCII characters get half the width of the others.
            Size cell{character < 0x80 ? 6 : 12, 12};
            benchmark::DoNotOptimize(face->Rasterise(character, cell, Strokes::Smooth));
        }
    }
}

} // namespace

BENCHMARK_CAPTURE(Kept, plain, "")->Arg(32)->Arg(16);
BENCHMARK_CAPTURE(Kept, outlined, "$F$6")->Arg(32)->Arg(16);
BENCHMARK(RasterisedAnew);
