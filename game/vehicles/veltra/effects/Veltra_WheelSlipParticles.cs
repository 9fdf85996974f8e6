namespace Quarnby;

/// <summary>The smoke or dust that a skidding tyre raises from one kind of ground.</summary>
public sealed class Veltra_WheelSlipParticles : Component
{
    public float minEmissionRate = 2.5f,
        maxEmissionRate = 25;

    private ParticleEmitter? _particles;

    public ParticleEmitter? WheelParticles
    {
        get
        {
            if ((_particles ??= Get<ParticleEmitter>()) is null)
                Log.Error($"Particles couldn't be found on {Node.Name}. Add a particle system to its template.", this);
            return _particles;
        }
    }

    /// <param name="volume">0 to 1.</param>
    public void Emit(bool state, float volume = 0.5f)
    {
        if (WheelParticles is { } particles)
        {
            particles.IsEmitting = state;
            particles.Rate = Maths.Lerp(minEmissionRate, maxEmissionRate, volume);
        }
    }
}
