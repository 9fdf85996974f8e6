/*
 * Holds the zone's chopping sounds and their tuning. SetChopSoundTuning changes the settings and
 * passes them on to the nodes, while PlayChopHit plays a single blow.
 */
namespace Quarnby;

// How the work sounds.
public sealed partial class HarvestZoneController
{
    public ChopSoundMode chopSoundMode = ChopSoundMode.TimedHits;
    public float chopLoopPitch = 1;

    /// <summary>Also of the single blows.</summary>
    public float chopLoopVolume = 1;
    public float chopHitInterval = 1.2f;
    public string loopSfxId = "";
    public string hitSfxId = "";
    public string completeSfxId = "";

    /// <summary>
    /// An empty id stands for the default sound, here and in the two below.
    /// </summary>
    public string LoopSfxId => loopSfxId is "" ? "tree_chop" : loopSfxId;
    public string HitSfxId => hitSfxId is "" ? "tree_chop_hit" : hitSfxId;
    public string CompleteSfxId => completeSfxId is "" ? "tree_fall" : completeSfxId;

    public void SetChopSoundTuning(ChopSoundMode mode, float pitch, float volume, float hitInterval)
    {
        chopSoundMode = mode;
        chopLoopPitch = Math.Clamp(pitch, 0.25f, 2);
        chopLoopVolume = Maths.Clamp01(volume);
        chopHitInterval = Math.Clamp(hitInterval, 0.2f, 3);
        // Comes last, so that the nodes find all four values already set.
        foreach (var node in nodes)
            node.ApplyChopSoundSettings();
    }

    /// <summary>
    /// The loop's sound stands in for a hit sound that isn't known.
    /// </summary>
    public void PlayChopHit(Vector3 position) => GameSfx.Play3D(GameSfx.KnownOr(HitSfxId, LoopSfxId), position, chopLoopVolume, 4, 30);
}
