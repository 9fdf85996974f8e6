/*
 * Gives a site its sound source and clips; Created calls PrepareSounds before the site plays
 * anything.
 */
namespace Quarnby;

public sealed partial class DrillingSiteController
{
    public SoundSource? audioSource;
    public SoundClip? scoutSound,
        purchaseSound,
        buildStartSound,
        buildCompleteSound;

    private void PrepareSounds()
    {
        // Only a newly added source gets these settings; an assigned one keeps its own.
        audioSource ??= Add<SoundSource>(static s =>
        {
            s.SpatialBlend = 1;
            s.RollOff = RollOff.Linear;
            s.MinDistance = 10;
            s.MaxDistance = 60;
        });
        GameSfx.Resolve(ref scoutSound, "site_scout");
        GameSfx.Resolve(ref purchaseSound, "site_purchase");
        GameSfx.Resolve(ref buildStartSound, "build_start");
        GameSfx.Resolve(ref buildCompleteSound, "build_complete");
    }

    /// <summary>
    /// Does nothing without a live source. A volume of 0.5 at an SfxVolume of 0.8 plays at 0.4.
    /// </summary>
    private void Play(SoundClip? clip, float volume = 1) => audioSource.Live?.PlayOnce(clip, volume * GameSfx.SfxVolume);
}
