#include "app/utils/network/Protocol.h"

#include "app/utils/common/JsonValues.h"

#include <cstring>
#include <map>
#include <stdexcept>

using nlohmann::json;

namespace {

using Value = std::optional<json>;

struct ValueType {
    void (*write)(ByteArray& bytes, const json& value);
    Value (*read)(ByteArray& bytes);
};

template <class Number>
constexpr ValueType kWhole{[](ByteArray& bytes, const json& value) { bytes.writeNumber(Number(toInteger(value))); },
                           [](ByteArray& bytes) {
                               const std::optional<Number> number = bytes.readNumber<Number>();
                               return number ? Value(*number) : std::nullopt;
                           }};

template <class Real, class Bits>
constexpr ValueType kReal{[](ByteArray& bytes, const json& value) {
                              const Real real = value.is_number() ? value.get<Real>() : Real();
                              Bits bits;
                              std::memcpy(&bits, &real, sizeof bits);
                              bytes.writeNumber(bits);
                          },
                          [](ByteArray& bytes) {
                              const std::optional<Bits> bits = bytes.readNumber<Bits>();
                              Real real = 0;
                              if (bits)
                                  std::memcpy(&real, &*bits, sizeof real);
                              return bits ? Value(real) : std::nullopt;
                          }};

constexpr ValueType kFlag{[](ByteArray& bytes, const json& value) { bytes.writeNumber(int8_t(toFlag(value))); },
                          [](ByteArray& bytes) {
                              const std::optional<int8_t> flag = bytes.readNumber<int8_t>();
                              return flag ? Value(*flag != 0) : std::nullopt;
                          }};

constexpr ValueType kText{[](ByteArray& bytes, const json& value) { bytes.writeStringUShort(toText(value)); },
                          [](ByteArray& bytes) {
                              const std::optional<std::string_view> text = bytes.readStringUShort();
                              return text ? Value(std::string(*text)) : std::nullopt;
                          }};

const ValueType& typeOf(const json& name)
{
    static const std::map<std::string, ValueType> all{{"Byte", kWhole<int8_t>},
                                                      {"Short", kWhole<int16_t>},
                                                      {"Int", kWhole<int32_t>},
                                                      {"Long", kWhole<int64_t>},
                                                      {"Float", kReal<float, uint32_t>},
                                                      {"Double", kReal<double, uint64_t>},
                                                      {"Boolean", kFlag},
                                                      {"String", kText},
                                                      {"Json", kText}};
    return all.at(toText(name));
}

void write(ByteArray& bytes, const json& values, const json& types);

void writeGroup(ByteArray& bytes, const json& group, const json& types)
{
    if (group.size() > UINT16_MAX)
        throw std::length_error("a group of " + std::to_string(group.size()) + " is too long to be packed");
    bytes.writeNumber(uint16_t(group.size()));
    for (const json& values : group)
        write(bytes, values, types);
}

void write(ByteArray& bytes, const json& values, const json& types)
{
    for (int i = 0; i < int(types.size()); ++i)
        types[size_t(i)].is_array() ? writeGroup(bytes, fieldOf(values, i), types[size_t(i)])
                                    : typeOf(types[size_t(i)]).write(bytes, fieldOf(values, i));
}

Value read(ByteArray& bytes, const json& types);

Value readGroup(ByteArray& bytes, const json& types)
{
    const std::optional<uint16_t> count = bytes.readNumber<uint16_t>();
    json group = json::array();
    for (int i = 0; i < count.value_or(0); ++i) {
        Value values = read(bytes, types);
        if (!values)
            return std::nullopt;
        group.push_back(std::move(*values));
    }
    return count ? Value(std::move(group)) : std::nullopt;
}

Value read(ByteArray& bytes, const json& types)
{
    json values = json::array();
    for (const json& type : types) {
        Value value = type.is_array() ? readGroup(bytes, type) : typeOf(type).read(bytes);
        if (!value)
            return std::nullopt;
        values.push_back(std::move(*value));
    }
    return values;
}

} // namespace

Value Protocol::analyze(ByteArray& bytes, const json& types)
{
    const size_t begin = bytes.getPos();
    Value values = read(bytes, types);
    if (!values)
        bytes.setPos(begin);
    return values;
}

ByteArray Protocol::synthesize(const json& values, const json& types)
{
    ByteArray bytes;
    write(bytes, values, types);
    return bytes;
}
