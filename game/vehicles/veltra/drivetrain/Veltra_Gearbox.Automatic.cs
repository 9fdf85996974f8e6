namespace Quarnby;

// Which gear the gearbox takes by itself.
public sealed partial class Veltra_Gearbox
{
    private float[] _targetSpeeds = [];
    private float[]? _targetsFor;
    private float _targetsAt = float.NaN;

    /// <summary>km/h by gear toward which it is driven before the next one.</summary>
    public float[] TargetSpeeds
    {
        get
        {
            var top = CarController?.maximumSpeed ?? 0;
            if (_targetsFor == gearRatios && _targetSpeeds.Length == gearRatios.Length && _targetsAt == top)
                return _targetSpeeds;
            (_targetsFor, _targetsAt) = (gearRatios, top);
            if (_targetSpeeds.Length != gearRatios.Length)
                _targetSpeeds = new float[gearRatios.Length];
            for (var i = 0; i < gearRatios.Length; i++)
                _targetSpeeds[i] = gearRatios[i] > 0 ? top / gearRatios[i] * gearRatios[^1] : 0;
            return _targetSpeeds;
        }
    }

    /// <summary>The lowest gear that suits the speed.</summary>
    public int FindEligibleGear()
    {
        var (targets, speed) = (TargetSpeeds, CarController?.speed ?? 0);
        for (var gear = 0; gear < targets.Length; gear++)
            if (targets[gear] > speed)
                return gear;
        return 0;
    }

    private void ChooseGear(Veltra_CarController car)
    {
        if (transmissionType == TransmissionType.Automatic_DNRP)
            currentGearState = automaticGearSelector switch
            {
                SemiAutomaticDNRPGear.D => GearState.InForwardGear,
                SemiAutomaticDNRPGear.N => GearState.Neutral,
                SemiAutomaticDNRPGear.R => GearState.InReverseGear,
                _ => GearState.Park,
            };
        if (transmissionType != TransmissionType.Manual)
            ShiftByItself(car);
        if (forceToNGear)
            currentGearState = GearState.Neutral;
        if (forceToRGear)
            currentGearState = GearState.InReverseGear;
        if (shiftingNow)
            currentGearState = GearState.Neutral;
        gearInput = currentGearState is GearState.Park or GearState.Neutral ? 0 : 1;
    }

    private void ShiftByItself(Veltra_CarController car)
    {
        if (!dontShiftTimer)
            _pause = 0;
        if (shiftingNow || _pause > 0.02f || currentGearState == GearState.InReverseGear || currentGear >= gearRatios.Length)
            return;
        if (currentGear >= 1 && car.engineRPM <= shiftDownRPM && FindEligibleGear() is var lower && lower != currentGear)
            StartShift(lower);
        else if (car.engineRPM >= shiftUpRPM && MathF.Min(car.wheelRPM2Speed, car.speed) >= TargetSpeeds[currentGear] * shiftThreshold)
            ShiftUp();
    }
}
