/*
 * Reads one stream of a film file through FFmpeg and hands out its decoded frames one at a time.
 * The constructor opens the file, picks the stream and opens its decoder; Next then feeds packets
 * to the decoder until a frame comes out. Packet and frame are single buffers that are used over
 * and over, and Time reads the frame that Next filled last.
 */
#include "engine/video/FilmTrack.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <stdexcept>

namespace engine {
namespace {

// FFmpeg reports errors as negative numbers. Others may carry a value, such as the index of a
// stream, and pass.
void Check(int result, const std::string& path) {
    if (result >= 0) return;
    char text[AV_ERROR_MAX_STRING_SIZE] = {};
    av_strerror(result, text, sizeof(text));
    throw std::runtime_error("film " + path + ": " + text);
}

}  // namespace

struct FilmTrack::Decoder {
    AVFormatContext* File = nullptr;
    AVCodecContext* Codec = nullptr;
    AVPacket* Packet = av_packet_alloc();
    AVFrame* Frame = av_frame_alloc();
    int Stream = -1;

    // Also runs when the FilmTrack constructor throws halfway, since _decoder is complete by then.
    // The FFmpeg calls accept what is still null.
    ~Decoder() {
        av_frame_free(&Frame);
        av_packet_free(&Packet);
        avcodec_free_context(&Codec);
        avformat_close_input(&File);
    }
};

FilmTrack::FilmTrack(const std::string& path, Kind kind) : _decoder(std::make_unique<Decoder>()) {
    Decoder& decoder = *_decoder;
    Check(avformat_open_input(&decoder.File, path.c_str(), nullptr, nullptr), path);
    Check(avformat_find_stream_info(decoder.File, nullptr), path);
    const AVMediaType type = kind == Kind::Pictures ? AVMEDIA_TYPE_VIDEO : AVMEDIA_TYPE_AUDIO;
    const AVCodec* codec = nullptr;
    decoder.Stream = av_find_best_stream(decoder.File, type, -1, -1, &codec, 0);
    Check(decoder.Stream, path);
    decoder.Codec = avcodec_alloc_context3(codec);
    Check(avcodec_parameters_to_context(decoder.Codec, decoder.File->streams[decoder.Stream]->codecpar),
          path);
    Check(avcodec_open2(decoder.Codec, codec, nullptr), path);
}

// Defined here because Decoder is an incomplete type in the header.
FilmTrack::~FilmTrack() = default;

AVFrame* FilmTrack::Next() {
    Decoder& decoder = *_decoder;
    for (;;) {
        const int result = avcodec_receive_frame(decoder.Codec, decoder.Frame);
        if (result == 0) return decoder.Frame;
        if (result != AVERROR(EAGAIN)) return nullptr;
        // The decoder wants more. At the end of the file it is told so, and gives what it still holds.
        int read = 0;
        // Packets of other streams are skipped, and each is released before the next is read. A
        // failed read counts as the end: the null packet makes the decoder give out its rest,
        // after which Next returns null.
        do {
            av_packet_unref(decoder.Packet);
            read = av_read_frame(decoder.File, decoder.Packet);
        } while (read == 0 && decoder.Packet->stream_index != decoder.Stream);
        // A damaged piece is left out.
        avcodec_send_packet(decoder.Codec, read == 0 ? decoder.Packet : nullptr);
    }
}

void FilmTrack::Rewind() {
    av_seek_frame(_decoder->File, -1, 0, AVSEEK_FLAG_BACKWARD);
    // Drops frames from before the jump, and lets a decoder that has reached its end take packets
    // again.
    avcodec_flush_buffers(_decoder->Codec);
}

double FilmTrack::Time() const {
    const Decoder& decoder = *_decoder;
    // Timestamps count in the stream's own unit: 45000 at 1/90000 is 0.5 seconds.
    return double(decoder.Frame->best_effort_timestamp) *
           av_q2d(decoder.File->streams[decoder.Stream]->time_base);
}

double FilmTrack::Length() const {
    return double(_decoder->File->duration) / AV_TIME_BASE;
}

}  // namespace engine
