/*
 * Turns the outcome of a hit, a swing or the bell into clips taken from the configuration. Hits go
 * through PlayOneOf, which picks a random clip or a substitute, and then through Play, which
 * places the sound in space; the bell alone is played flat, without a position.
 */
using static Quarnby.FistFighter;

namespace Quarnby;

/// <summary>What is heard of a fight, at the fighter's head. Where a kind of sound is missing, another stands in for it.</summary>
internal static class FistFightSounds
{
    private const float Height = 1.4f,
        NearDistance = 3,
        FarDistance = 35;

    private static FistFightConfig Config => FistFightConfig.Get();

    /// <summary>
    /// None and Dodged match no case, so they make no sound here. A knockout plays two clips, the
    /// blow and the knockout sound.
    /// </summary>
    public static void PlayHitSfx(HitOutcome outcome, Vector3 position)
    {
        switch (outcome)
        {
            case HitOutcome.Hit:
                PlayOneOf(Config.hitSounds, Config.heavyHitSounds, 0.7f, position);
                break;
            case HitOutcome.Blocked:
                PlayOneOf(Config.blockSounds, Config.hitSounds, 0.45f, position);
                break;
            case HitOutcome.GuardBreak:
                PlayOneOf(Config.heavyHitSounds, Config.hitSounds, 1.25f, position);
                break;
            case HitOutcome.Knockout:
                PlayOneOf(Config.heavyHitSounds, Config.hitSounds, 1, position);
                Play(Config.knockoutSound, 1, position);
                break;
        }
    }

    public static void PlaySwing(Vector3 position) => Play(Config.swingSound, 1, position);

    public static void PlayBell() => GameSfx.Play2D(Config.bellSound ?? "", Config.soundVolume);

    /// <summary>
    /// The substitute volume applies only if the first list is empty; with both lists empty nothing
    /// plays.
    /// </summary>
    private static void PlayOneOf(string[] sounds, string[] substitutes, float substituteVolume, Vector3 position)
    {
        if (sounds.Length > 0)
            Play(Chance.Pick(sounds), 1, position);
        else if (substitutes.Length > 0)
            Play(Chance.Pick(substitutes), substituteVolume, position);
    }

    /// <summary>
    /// The volume is capped at 1: with a soundVolume of 0.6 a substitute at 1.25 plays at 0.75,
    /// with 0.9 it plays at 1 and not at 1.125.
    /// </summary>
    private static void Play(string? sound, float volume, Vector3 position) =>
        GameSfx.Play3DClip(
            GameSfx.GetClip(sound ?? ""),
            position + new Vector3(0, Height, 0),
            MathF.Min(1, Config.soundVolume * volume),
            NearDistance,
            FarDistance
        );
}
