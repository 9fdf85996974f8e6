using Concentus;
using Concentus.Enums;

namespace Quarnby.Engine;

/// <summary>Speech as Opus packets of 40 ms. The codec is slow and leaves much garbage, so it works beside the main thread.</summary>
internal static class VoiceCodec
{
    public const int SamplesPerPacket = Microphone.Rate * 40 / 1000;

    private const int BitsPerSecond = 20_000;

    private static Task s_lastJob = Task.CompletedTask;

    // A library of that name on the player's machine is not ours to load.
    static VoiceCodec() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    public static IOpusEncoder NewEncoder()
    {
        var encoder = OpusCodecFactory.CreateEncoder(Microphone.Rate, 1, OpusApplication.OPUS_APPLICATION_VOIP);
        (encoder.Bitrate, encoder.SignalType) = (BitsPerSecond, OpusSignal.OPUS_SIGNAL_VOICE);
        return encoder;
    }

    public static IOpusDecoder NewDecoder() => OpusCodecFactory.CreateDecoder(Microphone.Rate, 1);

    /// <summary>One job after the other. A game that is stepped by hand does it at once, to hear the same in every run.</summary>
    public static void Queue(Action job)
    {
        if (GameLoop.IsSteppedByHand)
            Guard.Call(job);
        else
            s_lastJob = s_lastJob.ContinueWith(_ => Guard.Call(job), TaskScheduler.Default);
    }
}
