namespace Quarnby;

/// <summary>Nitrous: more torque as long as it lasts. It fills up again after a pause.</summary>
public sealed class Veltra_Nos : Veltra_Component
{
    public float torqueMultiplier = 2.5f;

    /// <summary>Seconds that a full bottle lasts.</summary>
    public float durationTime = 3;

    /// <summary>Seconds until it begins to fill up, and seconds of use that it then gains in each.</summary>
    public float regenerateTime = 2,
        regenerateRate = 1;

    private float _regenerateTimer = 1;

    public bool nosInUse { get; private set; }

    /// <summary>Seconds left.</summary>
    public float timer { get; private set; } = 3;

    /// <summary>What is left, 0 to 1.</summary>
    public float amount => durationTime > 0 ? timer / durationTime : 0;

    // With the engine's own steps, or a fast screen would make it stronger.
    protected override void PhysicsStep()
    {
        if (CarController is not { Engine: { } engine } car)
            return;
        nosInUse = car.nosInput_P >= 0.5f && engine.engineRunning && car.throttleInput_V >= 0.5f && timer > 0;
        if (nosInUse)
        {
            (_regenerateTimer, timer) = (0, MathF.Max(0, timer - Time.Delta));
            engine.Multiply(torqueMultiplier);
        }
        if (_regenerateTimer < regenerateTime)
            _regenerateTimer += Time.Delta;
        if (_regenerateTimer >= regenerateTime)
            timer += Time.Delta * regenerateRate;
        timer = Math.Clamp(timer, 0, durationTime);
    }

    public override void Reload()
    {
        nosInUse = false;
        _regenerateTimer = 0;
        timer = durationTime;
    }
}
