#pragma once
// Some texts of the data files are stored enciphered: a marker, then every byte as three decimal digits.

#include <memory>
#include <string>
#include <string_view>

struct blowfish_ctx;

class MarkedTexts {
public:
    // The key of the data files, a setting.
    explicit MarkedTexts(std::string_view key = "gravenok");

    // What a marked text says. Any other text stays as it is.
    std::string DecodeMarkedText(std::string_view text) const;

private:
    std::shared_ptr<const blowfish_ctx> m_context;
};
