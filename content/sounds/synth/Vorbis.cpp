/*
 * Encodes a stereo sound with libvorbis and returns the whole Ogg file in a string. Samples go in
 * by portions, blocks come out as packets, packets are gathered into pages, and Append puts each
 * finished page at the end of the string. The inner loops drain each stage before more samples are
 * fed in.
 */
#include "content/sounds/synth/Vorbis.h"

#include <vorbis/vorbisenc.h>

#include <stdexcept>

namespace sounds {

namespace {

void Append(std::string& file, const ogg_page& page) {
    file.append(reinterpret_cast<const char*>(page.header), size_t(page.header_len));
    file.append(reinterpret_cast<const char*>(page.body), size_t(page.body_len));
}

}  // namespace

std::string EncodeVorbis(const Sound& sound, float quality) {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, Rate, quality) != 0) throw std::runtime_error("no Vorbis encoder");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::string file;
    ogg_page page;
    ogg_packet header, comments, codebooks;
    vorbis_analysis_headerout(&state, &comment, &header, &comments, &codebooks);
    for (ogg_packet* packet : {&header, &comments, &codebooks})
        ogg_stream_packetin(&stream, packet);
    // Flushing ends the page here, since Vorbis wants the audio to begin on a fresh one.
    while (ogg_stream_flush(&stream, &page))
        Append(file, page);

    constexpr size_t Portion = 4096;
    // With <= the end is told even when the size is a multiple of 4096: 8192 frames take a third
    // round with a count of 0. With 5000 frames the second round has 904 and tells the end, and
    // the loop stops at 8192.
    for (size_t at = 0; at <= sound.Size(); at += Portion) {
        const size_t count = std::min(Portion, sound.Size() - at);
        if (count > 0) {
            float** buffer = vorbis_analysis_buffer(&state, int(count));
            std::copy_n(sound.Left.begin() + long(at), count, buffer[0]);
            std::copy_n(sound.Right.begin() + long(at), count, buffer[1]);
            vorbis_analysis_wrote(&state, int(count));
        }
        if (count < Portion) vorbis_analysis_wrote(&state, 0);  // the end
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page))
                    Append(file, page);
            }
        }
    }
    while (ogg_stream_flush(&stream, &page))
        Append(file, page);

    // Cleared in the reverse order of their making; the info goes last, since the state refers to
    // it.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

}  // namespace sounds
