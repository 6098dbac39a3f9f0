/*
 * Fills printf patterns with typed values without trusting the pattern to match them. FormatList
 * copies literal text, lets Parse read each placeholder and passes it with the next value to
 * Append, which checks the kind before it formats anything. Numbers go through snprintf with a
 * rebuilt specification, texts are padded by hand.
 */
#include "Support/Format.h"

#include "Support/TextCode.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <optional>

namespace {

constexpr int MaxWidth = 1023; // so that a pattern can't ask for endless padding

struct Placeholder {
    std::string_view written; // the text from the % to the letter
    std::string flags;
    int width = 0;
    std::optional<int> precision;
    char letter = 0;

    bool plain() const { return written.size() == 2; }
    bool leftAligned() const { return flags.find('-') != flags.npos; }
};

int TakeNumber(std::string_view& from) {
    int number = 0;
    while (!from.empty() && from[0] >= '0' && from[0] <= '9') {
        // Limited at every digit, so a long number can't overflow: "5000" goes 5, 50, 500, 1023.
        // Without digits the result is 0, which makes "%.f" a precision of 0.
        number = std::min(number * 10 + (from[0] - '0'), MaxWidth);
        from.remove_prefix(1);
    }
    return number;
}

// The placeholder at the start of a text, if it is one.
std::optional<Placeholder> Parse(std::string_view text) {
    Placeholder p;
    auto rest = text.substr(1);
    auto flags = std::min(rest.find_first_not_of("-+ #0"), rest.size());
    p.flags = rest.substr(0, std::min<std::size_t>(flags, 5));
    rest.remove_prefix(flags);
    p.width = TakeNumber(rest);
    if (rest.starts_with('.')) {
        rest.remove_prefix(1);
        p.precision = TakeNumber(rest);
    }
    // Longer marks come before their own beginnings: if "l" were tried first, the second l of
    // "%lld" would be taken for the letter and rejected.
    for (std::string_view size : {"I64", "I32", "ll", "l", "hh", "h", "w"}) {
        if (rest.starts_with(size)) {
            rest.remove_prefix(size.size());
            break;
        }
    }
    if (rest.empty() || std::string_view{"diuxXocsSfFgGeE%"}.find(rest[0]) == std::string_view::npos)
        return {};
    p.letter = rest[0];
    // For "%5d left" the rest is "d left", so 8 - 6 + 1 = 3 characters are kept: "%5d". This is a
    // view into the pattern, which has to outlive it.
    p.written = text.substr(0, text.size() - rest.size() + 1);
    if (p.letter == '%' && !p.plain()) return {}; // "50% %d" means a percent sign and then a number
    return p;
}

template <typename Number>
void AppendNumber(std::string& out, const Placeholder& p, const char* size, Number number) {
    // The pattern's own size mark is left out; the caller passes the one that fits the type it
    // really hands over.
    auto spec = "%" + p.flags;
    if (p.width > 0) spec += std::to_string(p.width);
    if (p.precision) spec += "." + std::to_string(*p.precision);
    spec += size;
    spec += p.letter;
    // Large enough for the longest case: a double with 309 digits before the point, a sign, the
    // point and 1023 decimals takes 1334 of the 2046 characters.
    char buffer[2 * MaxWidth];
    std::snprintf(buffer, sizeof buffer, spec.c_str(), number);
    out += buffer;
}

void AppendText(std::string& out, const Placeholder& p, std::string_view text) {
    if (p.precision) text = CutText(text, static_cast<std::size_t>(*p.precision));
    auto width = static_cast<std::size_t>(p.width);
    // Width counts bytes, and the padding is always spaces, even with the flag 0.
    auto padding = width > text.size() ? width - text.size() : 0;
    if (!p.leftAligned()) out.append(padding, ' ');
    out += text;
    if (p.leftAligned()) out.append(padding, ' ');
}

std::uint64_t Unsigned(const FormatValue& value) {
    auto bits = static_cast<std::uint64_t>(*value.integer());
    // Removes the sign extension of smaller types: -1 from a 4-byte int becomes 4294967295. Eight
    // bytes skip the mask, since a shift by 64 is undefined.
    return value.bytes() >= 8 ? bits : bits & ((std::uint64_t{1} << (8 * value.bytes())) - 1);
}

// False when the value is of the wrong kind.
bool Append(std::string& out, const Placeholder& p, const FormatValue& value) {
    switch (p.letter) {
    case 'd':
    case 'i':
        if (!value.integer()) return false;
        if (p.plain()) {
            char digits[24];
            out.append(digits, std::to_chars(digits, std::end(digits), *value.integer()).ptr);
        } else
            AppendNumber(out, p, "ll", static_cast<long long>(*value.integer()));
        return true;
    case 'u':
    case 'x':
    case 'X':
    case 'o':
        if (!value.integer()) return false;
        AppendNumber(out, p, "ll", static_cast<unsigned long long>(Unsigned(value)));
        return true;
    case 'c': {
        if (!value.integer()) return false;
        char character = static_cast<char>(*value.integer());
        AppendText(out, p, {&character, 1});
        return true;
    }
    case 's':
    case 'S':
        if (!value.text()) return false;
        AppendText(out, p, *value.text());
        return true;
    default:
        // Integers are accepted here and converted, so %f can show a count; only texts are
        // refused.
        if (value.text()) return false;
        AppendNumber(out, p, "", value.real() ? *value.real() : static_cast<double>(*value.integer()));
        return true;
    }
}

} // namespace

std::string FormatList(std::string_view pattern, std::initializer_list<FormatValue> values) {
    std::string out;
    out.reserve(pattern.size() + 16 * values.size());
    auto next = values.begin();
    while (!pattern.empty()) {
        auto literal = std::min(pattern.find('%'), pattern.size());
        out += pattern.substr(0, literal);
        pattern.remove_prefix(literal);
        if (pattern.empty()) break;

        auto placeholder = Parse(pattern);
        if (!placeholder) {
            // Only the % is consumed. What follows is scanned again, so in "50% %d" the %d still
            // gets its value.
            out += '%';
            pattern.remove_prefix(1);
            continue;
        }
        if (placeholder->letter == '%')
            out += '%';
        else if (next == values.end() || !Append(out, *placeholder, *next++))
            out += placeholder->written;
        // By now a value of the wrong kind has been used up too, so later placeholders keep their
        // own values.
        pattern.remove_prefix(placeholder->written.size());
    }
    return out;
}

std::string format_comma_u64(std::uint64_t number) {
    auto text = std::to_string(number);
    // Works from the right so that earlier positions stay valid: 1234567 becomes 1234,567 and then
    // 1,234,567.
    for (auto at = text.size(); at > 3;) text.insert(at -= 3, 1, ',');
    return text;
}

std::string FormatHMS(std::uint32_t seconds) {
    return Sprintf("%02u:%02u:%02u", seconds / 3600, seconds / 60 % 60, seconds % 60);
}
