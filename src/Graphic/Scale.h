#pragma once
// The factors by which a picture is drawn wider and higher.

struct Scale {
    float x = 1;
    float y = 1;

    friend constexpr bool operator==(Scale, Scale) = default;
};
