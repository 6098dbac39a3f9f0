#pragma once
// Lamps that blink in patterns. Files have their positions and patterns. When a file is missing or damaged
// the lamps stay dark.

#include "Interface/Canvas.h"
#include "Interface/Ui.h"

class CNeonSign {
public:
    explicit CNeonSign(std::vector<Point> lamps) : m_lamps{std::move(lamps)} {}
    CNeonSign(const DataFolder& folder, std::string_view lampFile);

    void LoadPattern(const DataFolder& folder, std::string_view file);
    void SetPattern(int number); // after the last pattern the first one follows
    void Draw(const Canvas& canvas, const Ui& ui, PictureId firstLight) const;

private:
    static constexpr std::size_t Frames = 10;
    using Lights = std::array<std::int32_t, Frames>; // for one lamp: its picture in each frame

    std::vector<Point> m_lamps;
    std::vector<std::vector<Lights>> m_patterns;
    std::size_t m_pattern = 0;
};
