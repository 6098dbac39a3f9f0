#pragma once
// Like printf, but safe with patterns from data files and servers. Each placeholder takes the next value,
// whatever its letter. A placeholder whose value is missing or of the wrong kind stays in the text as it is
// written.
//
//     Sprintf("%s [%s]", title, fileName)
//     Sprintf(texts.Get(12, 3), item.name, item.count)

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

// A number or a text to put into a pattern.
class FormatValue {
public:
    template <std::integral T>
    FormatValue(T v) : m_value{std::int64_t(v)}, m_size{sizeof(T)} {}
    template <typename T>
    requires std::is_enum_v<T> FormatValue(T v) : FormatValue{static_cast<std::underlying_type_t<T>>(v)} {}
    FormatValue(double v) : m_value{v} {}
    FormatValue(const char* v) : m_value{std::string_view{v ? v : ""}} {}
    FormatValue(std::string_view v) : m_value{v} {}
    FormatValue(const std::string& v) : m_value{std::string_view{v}} {}

    const std::int64_t* integer() const { return std::get_if<std::int64_t>(&m_value); }
    const double* real() const { return std::get_if<double>(&m_value); }
    const std::string_view* text() const { return std::get_if<std::string_view>(&m_value); }
    int bytes() const { return m_size; } // size of an integer, so that -1 as %u or %X keeps its width

private:
    std::variant<std::int64_t, double, std::string_view> m_value;
    int m_size = 8;
};

// Understands %d %i %u %x %X %o %c %s %f %g %%, with flags, width and precision, and the size marks that
// old patterns carry (%I64d, %ld, %lld, %hd, %ls), which change nothing.
std::string FormatList(std::string_view pattern, std::initializer_list<FormatValue> values);

template <typename... Values>
std::string Sprintf(std::string_view pattern, const Values&... values) {
    return FormatList(pattern, {FormatValue{values}...});
}

// "1,234,567"
std::string format_comma_u64(std::uint64_t number);

// Hours, minutes and seconds: "01:02:05". More than a day stays in hours. Nothing in the game uses it.
std::string FormatHMS(std::uint32_t seconds);
