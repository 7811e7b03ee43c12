#include "app/utils/network/FrameReader.h"
#include "engine/io/Deflate.h"

#include <gtest/gtest.h>

namespace {

using Lines = std::vector<std::string>;

Lines read(FrameReader& reader, std::string_view bytes)
{
    Lines lines;
    reader.append(bytes);
    while (std::optional<TcpFrame> frame = reader.next())
        lines.push_back(std::to_string(frame->command) + " " + frame->data.dump());
    return lines;
}

/// A frame that may lie about its own length and about that of its payload.
std::string frameOf(int length, int command, int payloadLength, const std::string& payload)
{
    ByteArray bytes;
    bytes.writeInt(length).writeInt(command);
    bytes.appendData(std::string{char(payloadLength >> 8), char(payloadLength)});
    bytes.appendData(payload);
    return bytes.getBytes();
}
std::string frameOf(int command, const std::string& payload)
{
    return frameOf(int(payload.size()) + 6, command, int(payload.size()), payload);
}

TEST(FrameTest, ByteForByte)
{
    const std::string payload = Deflate::pack("[\"ab\",{}]");
    EXPECT_EQ((TcpFrame{258, {"ab", json::object()}}).pack(), frameOf(258, payload));
}

TEST(FrameTest, HowTheLineCutsThemDoesNotMatter)
{
    const std::string longer = Deflate::pack("7");
    const std::string stream = TcpFrame{1, {5}}.pack() + TcpFrame{2, json::object()}.pack() +
                               frameOf(int(longer.size()) + 9, 3, int(longer.size()), longer + "???") +
                               TcpFrame{-4, "ليلى"}.pack();
    const Lines all{"1 [5]", "2 {}", "3 7", "-4 \"ليلى\""};
    for (size_t cut = 0; cut <= stream.size(); ++cut) {
        FrameReader reader;
        Lines lines = read(reader, stream.substr(0, cut));
        for (std::string& line : read(reader, stream.substr(cut)))
            lines.push_back(std::move(line));
        EXPECT_EQ(lines, all) << "cut at " << cut;
    }
}

TEST(FrameTest, ALineThatNeverRestsKeepsItsOrder)
{
    FrameReader reader;
    std::string stream;
    int heard = 0;
    for (int number = 0; number < 5000; ++number) {
        stream += TcpFrame{number, {number}}.pack();
        for (const std::string& line : read(reader, stream.substr(0, stream.size() - 3))) {
            EXPECT_EQ(line, std::to_string(heard) + " [" + std::to_string(heard) + "]");
            ++heard;
        }
        stream.erase(0, stream.size() - 3);
    }
    EXPECT_EQ(heard, 4999);
}

TEST(FrameTest, DamagedDataLeavesTheCommand)
{
    const std::string whole = Deflate::pack("[1,2,3]");
    const std::string tooLong = Deflate::pack("\"" + std::string(2 << 20, 'x') + "\"");
    const std::string tooDeep = Deflate::pack(std::string(50000, '[') + std::string(50000, ']'));
    for (const std::string& payload :
         {std::string(), std::string("plain text"), whole.substr(0, 5), Deflate::pack("{\"a\":"), tooLong, tooDeep}) {
        FrameReader reader;
        EXPECT_EQ(read(reader, frameOf(8, payload) + TcpFrame{9, {1}}.pack()), (Lines{"8 null", "9 [1]"}));
        EXPECT_EQ(reader.damage(), "");
    }
}

TEST(FrameTest, ADamagedFrameEndsTheReading)
{
    const std::string sound = TcpFrame{9, {1}}.pack();
    for (const std::string& bytes : {frameOf(5, 1, 0, ""), frameOf(0, 1, 0, ""), frameOf(-1, 1, 0, ""),
                                     frameOf(INT32_MAX, 1, 0, ""), frameOf(8, 1, 3, "abc"), frameOf(6, 1, 65535, "")}) {
        FrameReader reader;
        EXPECT_EQ(read(reader, sound + bytes + sound), Lines{"9 [1]"});
        EXPECT_NE(reader.damage(), "");
        EXPECT_EQ(read(reader, sound), Lines{});
    }
}

TEST(FrameTest, RefusesWhatNoFrameCanHold)
{
    std::string noise;
    for (unsigned i = 0, state = 1; i < 200000; ++i, state = state * 1103515245 + 12345)
        noise += char(' ' + (state >> 16) % 90);
    EXPECT_THROW((TcpFrame{7, noise}.pack()), std::length_error);
}

} // namespace
