#include "tools/soundc/Synth.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace {

constexpr float kQuality = 0.1f;

/// Takes samples block by block, and writes each page when it is full.
class Encoder {
public:
    Encoder(const std::string& path, int channels) : file_(path, std::ios::binary)
    {
        vorbis_info_init(&info_);
        if (vorbis_encode_init_vbr(&info_, channels, kRate, kQuality) != 0) throw std::runtime_error("the sound can't be encoded");
        vorbis_comment_init(&comment_);
        vorbis_analysis_init(&state_, &info_);
        vorbis_block_init(&state_, &block_);
        ogg_stream_init(&stream_, 1);
        ogg_packet packets[3];
        vorbis_analysis_headerout(&state_, &comment_, &packets[0], &packets[1], &packets[2]);
        for (ogg_packet& packet : packets) ogg_stream_packetin(&stream_, &packet);
        writePages(ogg_stream_flush);
    }
    ~Encoder()
    {
        ogg_stream_clear(&stream_);
        vorbis_block_clear(&block_);
        vorbis_dsp_clear(&state_);
        vorbis_comment_clear(&comment_);
        vorbis_info_clear(&info_);
    }

    void add(const std::vector<Channel>& sound, std::size_t from, int count)
    {
        if (count > 0) {
            float** buffers = vorbis_analysis_buffer(&state_, count);
            for (const Channel& channel : sound) std::copy_n(&channel[from], count, *buffers++);
        }
        vorbis_analysis_wrote(&state_, count);
        while (vorbis_analysis_blockout(&state_, &block_) == 1) {
            vorbis_analysis(&block_, nullptr);
            vorbis_bitrate_addblock(&block_);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state_, &packet)) {
                ogg_stream_packetin(&stream_, &packet);
                writePages(ogg_stream_pageout);
            }
        }
    }

    bool finish()
    {
        add({}, 0, 0);
        writePages(ogg_stream_flush);
        return bool(file_.flush());
    }

private:
    void writePages(int (*next)(ogg_stream_state*, ogg_page*))
    {
        ogg_page page;
        while (next(&stream_, &page)) {
            file_.write(reinterpret_cast<const char*>(page.header), page.header_len);
            file_.write(reinterpret_cast<const char*>(page.body), page.body_len);
        }
    }

    std::ofstream file_;
    vorbis_info info_;
    vorbis_comment comment_;
    vorbis_dsp_state state_;
    vorbis_block block_;
    ogg_stream_state stream_;
};

}  // namespace

void writeOgg(const std::vector<Channel>& sound, const std::string& path)
{
    constexpr std::size_t kBlock = 4096;
    Encoder encoder(path, int(sound.size()));
    const std::size_t size = sound.front().size();
    for (std::size_t at = 0; at < size; at += kBlock) encoder.add(sound, at, int(std::min(kBlock, size - at)));
    if (!encoder.finish()) throw std::runtime_error(path + ": can't be written");
}
