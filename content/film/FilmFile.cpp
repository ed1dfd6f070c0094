/*
 * Encodes pictures as H.264 and sound as AAC, and writes both into an MP4 file with FFmpeg. The
 * constructor sets up both encoders and writes the header. AddPicture and AddSound bring their
 * input into the form that the encoders take, and Encode passes the finished packets on to the
 * file. Time is counted in pictures and samples given so far, not by a clock. Finish has to be
 * called once, after the last picture and sound: the destructor only frees memory and closes the
 * file.
 */
#include "content/film/FilmFile.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/audio/AudioStream.h"

namespace film {
namespace {

// FFmpeg reports failure with a negative number. This turns it into an exception and passes any
// other result through.
int Check(int result) {
    if (result >= 0) return result;
    char text[AV_ERROR_MAX_STRING_SIZE] = {};
    av_strerror(result, text, sizeof(text));
    throw std::runtime_error(std::string("the film can't be written: ") + text);
}

}  // namespace

// An encoder with its stream and the one frame that is filled again for each piece. The stream
// belongs to the file's Format, so it isn't freed here.
struct FilmFile::Track {
    AVStream* Stream = nullptr;
    AVCodecContext* Codec = nullptr;
    AVFrame* Frame = av_frame_alloc();
    int64_t Next = 0;  // the time of the next piece, in the codec's units

    ~Track() {
        av_frame_free(&Frame);
        avcodec_free_context(&Codec);
    }
};

struct FilmFile::File {
    AVFormatContext* Format = nullptr;
    AVPacket* Packet = av_packet_alloc();
    SwsContext* Converter = nullptr;
    Track Pictures, Sound;
    std::vector<float> Waiting;  // sound that does not fill a piece yet

    // Also runs when the constructor of FilmFile throws halfway, so each of these may still be
    // null. The output is closed before the Format that points to it is freed.
    ~File() {
        sws_freeContext(Converter);
        av_packet_free(&Packet);
        if (Format) avio_closep(&Format->pb);
        avformat_free_context(Format);
    }

    void Start(Track& track, const char* codecName, const auto& setUp) {
        const AVCodec* codec = avcodec_find_encoder_by_name(codecName);
        if (!codec) throw std::runtime_error(std::string("there is no encoder ") + codecName);
        track.Codec = avcodec_alloc_context3(codec);
        // The settings must be made before avcodec_open2, which fixes them. The stream's
        // parameters are copied after it, since opening also produces the codec's header, which
        // MP4 keeps once for the whole file.
        setUp(*track.Codec);
        track.Codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
        Check(avcodec_open2(track.Codec, codec, nullptr));
        track.Stream = avformat_new_stream(Format, codec);
        track.Stream->time_base = track.Codec->time_base;
        Check(avcodec_parameters_from_context(track.Stream->codecpar, track.Codec));
    }

    // Null for a frame gets what the encoder still holds.
    void Encode(Track& track, const AVFrame* frame) {
        Check(avcodec_send_frame(track.Codec, frame));
        // One frame may yield no packet or several, as the encoder can hold pictures back, so this
        // goes on until it gives no more.
        while (avcodec_receive_packet(track.Codec, Packet) == 0) {
            // The muxer may choose other units for the stream than the codec's. Picture 30 at 1/30
            // second becomes 15360 if the stream counts in 1/15360.
            av_packet_rescale_ts(Packet, track.Codec->time_base, track.Stream->time_base);
            Packet->stream_index = track.Stream->index;
            // Takes over the content of the packet and leaves it blank for the next round. It also
            // sorts the packets of both streams by time.
            Check(av_interleaved_write_frame(Format, Packet));
        }
    }

    void EncodeSound(std::span<const float> frames) {
        AVFrame& piece = *Sound.Frame;
        // The encoder may still hold on to the last content of this frame. In that case it gets a
        // new buffer instead of being overwritten.
        Check(av_frame_make_writable(&piece));
        piece.nb_samples = int(frames.size() / 2);
        // The samples come as left, right, left, right, but the encoder wants each channel apart:
        // number 3 goes to channel 1, place 1.
        for (size_t i = 0; i < frames.size(); ++i)
            reinterpret_cast<float*>(piece.data[i % 2])[i / 2] = frames[i];
        piece.pts = Sound.Next;
        Sound.Next += piece.nb_samples;
        Encode(Sound, &piece);
    }
};

FilmFile::FilmFile(const std::string& path, int width, int height, int picturesPerSecond)
    : _file(std::make_unique<File>()) {
    File& file = *_file;
    av_log_set_level(AV_LOG_ERROR);
    Check(avformat_alloc_output_context2(&file.Format, nullptr, "mp4", path.c_str()));

    file.Start(file.Pictures, "libx264", [&](AVCodecContext& codec) {
        codec.width = width;
        codec.height = height;
        // This format keeps one colour value for each 2 by 2 pixels, so the width and the height
        // must be even.
        codec.pix_fmt = AV_PIX_FMT_YUV420P;
        codec.time_base = {1, picturesPerSecond};
        av_opt_set(codec.priv_data, "preset", "slow", 0);
        av_opt_set(codec.priv_data, "tune", "animation", 0);
        av_opt_set(codec.priv_data, "crf", "25", 0);
    });
    AVFrame& picture = *file.Pictures.Frame;
    picture.width = width;
    picture.height = height;
    picture.format = AV_PIX_FMT_YUV420P;
    Check(av_frame_get_buffer(&picture, 0));
    file.Converter = sws_getContext(width, height, AV_PIX_FMT_RGBA, width, height, AV_PIX_FMT_YUV420P,
                                    SWS_BILINEAR, nullptr, nullptr, nullptr);

    file.Start(file.Sound, "aac", [](AVCodecContext& codec) {
        codec.sample_rate = engine::AudioStream::Rate;
        codec.sample_fmt = AV_SAMPLE_FMT_FLTP;
        codec.time_base = {1, engine::AudioStream::Rate};
        codec.bit_rate = 96000;
        av_channel_layout_default(&codec.ch_layout, 2);
    });
    AVFrame& sound = *file.Sound.Frame;
    // The encoder sets frame_size when it is opened, so the frame can only be sized after Start.
    sound.nb_samples = file.Sound.Codec->frame_size;
    sound.format = AV_SAMPLE_FMT_FLTP;
    sound.sample_rate = engine::AudioStream::Rate;
    av_channel_layout_default(&sound.ch_layout, 2);
    Check(av_frame_get_buffer(&sound, 0));

    Check(avio_open(&file.Format->pb, path.c_str(), AVIO_FLAG_WRITE));
    // The header describes both streams, so it has to wait until both have been started.
    Check(avformat_write_header(file.Format, nullptr));
}

FilmFile::~FilmFile() = default;

// The pixels must cover the full width and height, row after row without gaps. Their number isn't
// checked.
void FilmFile::AddPicture(std::span<const uint32_t> pixels) {
    File& file = *_file;
    AVFrame& picture = *file.Pictures.Frame;
    Check(av_frame_make_writable(&picture));
    const uint8_t* const source[] = {reinterpret_cast<const uint8_t*>(pixels.data())};
    const int rowBytes[] = {picture.width * 4};
    sws_scale(file.Converter, source, rowBytes, 0, picture.height, picture.data, picture.linesize);
    picture.pts = file.Pictures.Next++;
    file.Encode(file.Pictures, &picture);
}

void FilmFile::AddSound(std::span<const float> frames) {
    File& file = *_file;
    file.Waiting.insert(file.Waiting.end(), frames.begin(), frames.end());
    // Counts floats, two for each sample. With a frame_size of 1024 a piece is 2048, so of 5000
    // waiting floats two pieces are encoded and 904 stay for the next call.
    const size_t piece = 2 * size_t(file.Sound.Codec->frame_size);
    size_t done = 0;
    for (; file.Waiting.size() - done >= piece; done += piece)
        file.EncodeSound({file.Waiting.data() + done, piece});
    file.Waiting.erase(file.Waiting.begin(), file.Waiting.begin() + ptrdiff_t(done));
}

void FilmFile::Finish() {
    File& file = *_file;
    // The last piece of sound may be shorter than the others, but none may follow it.
    if (!file.Waiting.empty()) file.EncodeSound(file.Waiting);
    // A null frame ends the encoder's input and draws out what it still holds. After that it takes
    // no more frames.
    file.Encode(file.Pictures, nullptr);
    file.Encode(file.Sound, nullptr);
    // Writes the index of the MP4, without which the file can't be played.
    Check(av_write_trailer(file.Format));
}

}  // namespace film
