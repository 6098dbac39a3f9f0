#include "Platform/Display.h"
#include "Platform/MessageBox.h"

int main() {
    std::string error;
    const std::unique_ptr<Display> display = OpenDisplay({.title = "Client"}, error);
    if (!display) {
        ShowMessageBox(BoxKind::Error, "Client", "The window can't be opened: " + error);
        return 1;
    }
    PixelBuffer picture{{800, 600}, PixelDepth::Rgb888};
    for (int y = 0; y < 600; ++y)
        for (std::uint32_t& pixel : picture.row<std::uint32_t>(y))
            pixel = static_cast<std::uint32_t>(y * 96 / 600);
    for (;;) {
        for (auto event = display->NextEvent(16); event; event = display->NextEvent())
            if (std::holds_alternative<CloseEvent>(*event)) return 0;
        display->Present(picture);
    }
}
