using Concentus;
using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>One of those in the <see cref="VoiceChat"/>'s channel.</summary>
public sealed class VoiceParticipant
{
    /// <summary>Root mean square, as a share of the loudest sample: about −38 dB.</summary>
    private const float SpeechLevel = 0.012f;

    /// <summary>Bridges the gaps between words.</summary>
    private const double SpeechHoldSeconds = 0.4;

    private readonly SoundStream _sound = new(Microphone.Rate);
    private IOpusDecoder? _decoder;
    private ushort? _lastSequence;
    private double _speaksUntil;

    internal VoiceParticipant(VoiceMember member, bool isSelf)
    {
        Actor = member.Actor;
        PlayerId = member.InstallationId;
        IsSelf = isSelf;
    }

    /// <summary>The id of the installation, as the server has stamped it.</summary>
    public string PlayerId { get; }
    public bool IsSelf { get; }

    /// <summary>For this player alone.</summary>
    public bool IsMuted { get; set; }
    public bool IsSpeechDetected => Time.RealNow < Volatile.Read(ref _speaksUntil);

    internal int Actor { get; }

    /// <param name="level">In the left and the right ear.</param>
    internal void Hear(Spoken spoken, Vector2 level)
    {
        if (_lastSequence is { } last && (short)(spoken.Sequence - last) <= 0 && IsSpeechDetected)
            return;
        _lastSequence = spoken.Sequence;
        // The codec would take an empty packet for a lost one, and make up a sound.
        if (IsMuted || spoken.Packet.Length == 0)
            return;
        _sound.SetLevel(level);
        var now = Time.RealNow;
        VoiceCodec.Queue(() => Play(spoken.Packet, now));
    }

    internal void Meter(ReadOnlySpan<short> samples, double now)
    {
        var energy = 0f;
        foreach (float sample in samples)
            energy += sample * sample;
        if (MathF.Sqrt(energy / samples.Length) > SpeechLevel * short.MaxValue)
            Volatile.Write(ref _speaksUntil, now + SpeechHoldSeconds);
    }

    internal void Leave() => _sound.Close();

    private void Play(byte[] packet, double now)
    {
        Span<short> samples = stackalloc short[VoiceCodec.SamplesPerPacket];
        try
        {
            samples = samples[..(_decoder ??= VoiceCodec.NewDecoder()).Decode(packet, samples, samples.Length)];
        }
        catch (Exception)
        {
            // The server relays any bytes. The decoder answers junk with all kinds of exceptions, and may be left half way.
            _decoder?.ResetState();
            return;
        }
        Meter(samples, now);
        _sound.Write(samples);
    }
}
