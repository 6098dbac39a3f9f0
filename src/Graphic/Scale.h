#pragma once
// How much wider and higher than itself a picture is drawn.

struct Scale {
    float x = 1;
    float y = 1;

    friend constexpr bool operator==(Scale, Scale) = default;
};
