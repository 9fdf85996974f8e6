namespace Quarnby;

/// <summary>What a <see cref="Veltra_CarController"/> tells of its parts; at rest when new.</summary>
internal struct Veltra_Readings()
{
    public Veltra_Controls asked,
        applied;

    public bool engineStarting,
        engineRunning;
    public float engineRPM,
        fuelInput_V,
        producedEngineTorque;

    public bool shiftingNow,
        NGearNow,
        reversingNow;
    public int currentGear,
        direction = 1;
    public float gearInput_V,
        currentGearRatio = 1,
        lastGearRatio = 1,
        producedGearboxTorque;

    public float differentialRatio = 1,
        producedDifferentialTorque,
        steerAngle;
    public float speed,
        hold,
        wheelRPM2Speed,
        maximumSpeed,
        tractionWheelRPM2EngineRPM,
        targetWheelSpeedForCurrentGear;

    public bool lowBeamLights,
        highBeamLights,
        indicatorsLeftLights,
        indicatorsRightLights,
        indicatorsAllLights;
}
