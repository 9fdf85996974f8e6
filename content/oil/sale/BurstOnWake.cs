namespace Quarnby.Content;

/// <summary>Lets an effect puff once, as soon as it is there.</summary>
public sealed class BurstOnWake : Component
{
    public int Count { get; set; } = 14;

    protected override void Started() => Get<ParticleEmitter>()?.Emit(Count);
}
