/*
 * Turns microphone samples into numbered Opus packets. Record fills a buffer and Pack queues each
 * full one with VoiceCodec, whose jobs normally run beside the main thread. Encoded packets wait
 * in a concurrent queue until Send, called each frame, takes them.
 */
using System.Collections.Concurrent;
using Concentus;
using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>Cuts what the microphone hears into packets, and sends them to the room.</summary>
internal sealed class VoiceSender(VoiceParticipant self)
{
    private readonly ConcurrentQueue<byte[]> _encoded = new();
    private short[] _samples = new short[VoiceCodec.SamplesPerPacket];
    private int _filled;
    /// <summary>
    /// Wraps past 65535; the receiver's signed 16-bit difference still counts 0 as newer.
    /// </summary>
    private ushort _sequence;
    private IOpusEncoder? _encoder;

    public void Record(float gain)
    {
        while (Microphone.Read(_samples.AsSpan(_filled)) is > 0 and var count)
        {
            _filled += count;
            if (_filled == _samples.Length)
                Pack(gain);
        }
    }

    /// <summary>The end of the last word is filled up with silence.</summary>
    public void Finish(float gain)
    {
        Record(gain);
        if (_filled > 0)
            Pack(gain);
    }

    public void Send()
    {
        while (_encoded.TryDequeue(out var packet))
            ServerLink.Tell(new Speak(++_sequence, packet));
    }

    private void Pack(float gain)
    {
        // The queued job keeps this array, so recording goes on in a new one, zeroed, which gives
        // Finish its silence.
        var samples = _samples;
        (_samples, _filled) = (new short[samples.Length], 0);
        // At gain 4 a sample of 10000 stops at 32767 instead of wrapping.
        foreach (ref var sample in samples.AsSpan())
            sample = (short)Math.Clamp(sample * gain, -short.MaxValue, short.MaxValue);
        self.Meter(samples, Time.RealNow);
        VoiceCodec.Queue(() => Encode(samples));
    }

    private void Encode(short[] samples)
    {
        Span<byte> packet = stackalloc byte[Limits.VoicePacketBytes];
        var length = (_encoder ??= VoiceCodec.NewEncoder()).Encode(samples, samples.Length, packet, packet.Length);
        _encoded.Enqueue(packet[..length].ToArray());
    }
}
