/*
 * Plays one line at a time through a single flat sound source and returns its length, by which the
 * subtitles time themselves. Play stops the line before, finds a clip by the line's id and sets
 * the volume, which also follows the sound settings while the component is active.
 */
namespace Quarnby;

/// <summary>Plays the recording of a line. For one that has none, the mentor's radio only crackles.</summary>
public sealed class FtueVoice : Manager<FtueVoice>
{
    public const string ResourceFolder = "FtueVoice/en/";

    private static readonly string[] RadioCalls = ["mentor_call_a", "mentor_call_b", "mentor_call_c"];

    public float baseVolume = 1;

    private SoundSource _source = null!;

    public bool IsPlaying => _source.IsPlaying;

    protected override void Created() =>
        _source = Add<SoundSource>(static source => (source.PlaysOnWake, source.SpatialBlend) = (false, 0));

    protected override void Activated() => WhileActive.Listen(SoundSettings.Changed, ApplyVolume);

    protected override void Deactivated() => Stop();

    public static bool HasClip(string? lineId) => !string.IsNullOrEmpty(lineId) && Resources.Exists(ResourceFolder + lineId);

    /// <summary>The seconds that it takes; 0 when nothing plays.</summary>
    public float Play(string? lineId)
    {
        // Without an id nothing is stopped; a line already playing goes on.
        if (string.IsNullOrEmpty(lineId))
            return 0;
        Stop();
        if (FindClip(lineId) is not { } clip)
            return 0;
        _source.Clip = clip;
        ApplyVolume();
        _source.Play();
        return clip.Length;
    }

    public void Stop() => _source.Stop();

    /// <summary>
    /// The sum of the id's letters picks the crackle, so a line gets the same one each time: "ab"
    /// gives 97 + 98 = 195, and 195 % 3 = 0 means the first.
    /// </summary>
    private static SoundClip? FindClip(string lineId) =>
        HasClip(lineId)
            ? Resources.Load<SoundClip>(ResourceFolder + lineId)
            : GameSfx.GetClip(RadioCalls[lineId.Sum(static letter => letter) % RadioCalls.Length]);

    private void ApplyVolume() => _source.Volume = baseVolume * SoundSettings.MasterVolume * SoundSettings.UiVolume;
}
