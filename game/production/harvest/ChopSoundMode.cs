namespace Quarnby;

public enum ChopSoundMode
{
    Loop,
    TimedHits,

    /// <summary>Whenever the character's tool lands.</summary>
    AnimationEvent,
}
