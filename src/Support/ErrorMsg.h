#pragma once
// The end of the road: something is missing that the client can't go on without.

#include <string_view>

// Start-up hands one in. The real one logs the text, shows it in a box, stops the loading and closes the
// window; callers return as usual and cope until then.
class FatalErrors {
public:
    virtual ~FatalErrors() = default;
    virtual void ErrorMsg(std::string_view text) = 0;
};
