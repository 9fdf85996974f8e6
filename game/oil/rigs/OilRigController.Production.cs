namespace Quarnby;

// The cycle: its length, what it takes and what it gives.
public sealed partial class OilRigController
{
    private const int UnitsPerBarrel = 10;
    private const float LowFuelShare = 0.2f;
    private const float ShortestInterval = 0.1f;

    private float _productionTimer;
    private float _depositSpeedMultiplier = 1;
    private double _fountainUntil;
    private float _fountainMult = 1;

    /// <summary>Litres, with class, talents and diesel counted in.</summary>
    private float FuelForCycle =>
        fuelPerCycle * CharacterBonusManager.GetMult(CharacterBonusType.RigFuelConsumption) * (FuelIsDiesel ? dieselFuelMultiplier : 1);

    /// <summary>It ran until the fuel was gone, and nobody has stopped it since.</summary>
    private bool _ranDry;

    /// <summary>The first start teaches something, and then each after a barrel: the switch alone does not.</summary>
    private bool _startEarnsExp = true;
    private SoundSource? _drillLoopAudio;

    public float DepositMultiplier => _depositSpeedMultiplier;
    public bool IsFountainActive => Time.Now < _fountainUntil;
    public float ProductionProgress01 => Maths.Clamp01(_productionTimer / Math.Max(0.01f, CurrentProductionInterval));

    /// <summary>Seconds for a barrel now.</summary>
    public float CurrentProductionInterval
    {
        get
        {
            if (FtueGates.RigProductionIntervalOverride(this) is > 0 and var fixedByGuide)
                return fixedByGuide;
            var interval =
                speedSecondsPerBarrel.Length > 0
                    ? Math.Max(ShortestInterval, speedSecondsPerBarrel[SpeedLevelIndex])
                    : baseProductionInterval / Math.Max(0.1f, productionSpeedMultiplier);
            interval /= Math.Max(1, 1 + (StaffManager.Instance?.GetRigSpeedBonusMultiplier() ?? 0));
            interval /= FactorOr1(CharacterBonusManager.GetMult(CharacterBonusType.OilProductionSpeed));
            interval /= FactorOr1(_depositSpeedMultiplier);
            interval /= Math.Max(1, TalentManager.RigTierSpeedMult(RigTier));
            if (HasTurboPump)
                interval /= Math.Max(1, GameBalanceConfig.Instance.rigTurboPumpSpeedMult);
            if (IsFountainActive)
                interval /= _fountainMult;
            return Math.Max(ShortestInterval, interval);
        }
    }

    /// <summary>Without it the rig doesn't start, and a cycle isn't begun. What a dispatcher would buy for it counts.</summary>
    public bool HasFuelForCycle => CurrentFuel >= FuelForCycle || LitresFromDispatcher(FuelForCycle) > 0;

    public bool IsWaitingForRoom => _barrelsAround >= maxBarrelsAround && !CanOverflowToTank;

    public RigStatus Status =>
        currentCondition <= 0 ? RigStatus.Broken
        : !HasFuelForCycle ? RigStatus.NoFuel
        : !IsRunning ? RigStatus.Stopped
        : IsStorageFull && !CanOverflowToTank ? RigStatus.PadFull
        : RigStatus.Running;

    /// <summary>True when it runs afterwards. It needs fuel for a cycle, and a repair after a breakdown.</summary>
    public bool TryStartProduction()
    {
        if (IsRunning)
            return true;
        if (currentCondition <= 0 || !HasFuelForCycle)
            return false;
        (IsRunning, _isLowFuelWarned, _ranDry) = (true, false, false);
        PlaySound("rig_start");
        PlayDrillLoop();
        if (_startEarnsExp)
            GrantExp(WorkExp);
        _startEarnsExp = false;
        OnProductionStarted.Raise(this);
        return true;
    }

    /// <summary>What was done of the next barrel is lost.</summary>
    public void StopProduction()
    {
        (_productionTimer, _ranDry) = (0, false);
        if (!IsRunning)
            return;
        IsRunning = false;
        _drillLoopAudio.Live?.Stop();
        PlaySound("rig_stop");
        OnProductionStopped.Raise(this);
    }

    /// <summary>For some time the oil comes several times as fast.</summary>
    public void StartFountain(float seconds, float mult)
    {
        _fountainMult = Math.Max(1, mult);
        _fountainUntil = Time.Now + Math.Max(1, seconds);
    }

    /// <summary>How rich the ground is that the rig stands on.</summary>
    public void ApplyDepositMultiplier(float multiplier) => _depositSpeedMultiplier = Math.Clamp(multiplier, 0.1f, 5);

    /// <summary>With barrels around it goes on: picking one up is then all that the player waits for.</summary>
    private bool StopsWithoutFuel()
    {
        if (CurrentFuel >= FuelForCycle || _barrelsAround > 0 || TryDispatcherRefuel(FuelForCycle))
            return false;
        StopDry();
        return true;
    }

    private void StopDry()
    {
        StopProduction();
        _ranDry = true;
    }

    private bool StopsBroken()
    {
        if (currentCondition > 0 || TryDispatcherRepair())
            return false;
        PlaySound("rig_breakdown");
        StopProduction();
        return true;
    }

    private void RunCycle()
    {
        if (fuelPerCycle > 0 && !BurnFuel())
        {
            StopDry();
            return;
        }
        if (conditionLossPerCycle > 0)
            currentCondition = Math.Max(0, currentCondition - (conditionLossPerCycle * TalentManager.RigWearMult));
        if (_barrelsAround < maxBarrelsAround)
        {
            SpawnBarrel();
            if (TalentManager.DoubleBarrelChance is > 0 and var chance && _barrelsAround < maxBarrelsAround && chance > Chance.Value)
                SpawnBarrel();
        }
        else if (CanOverflowToTank)
        {
            TankAmount++;
            OnBarrelExtracted.Raise(this, UnitsPerBarrel);
        }
        _startEarnsExp = true;
        StopsBroken();
    }

    private bool BurnFuel()
    {
        var required = FuelForCycle;
        if (CurrentFuel < required && !TryDispatcherRefuel(required))
            return false;
        CurrentFuel -= required;
        if (_isLowFuelWarned || maxFuel <= 0 || CurrentFuel > maxFuel * LowFuelShare)
            return true;
        _isLowFuelWarned = true;
        PlaySound("rig_low_fuel");
        return true;
    }

    private void PlayDrillLoop()
    {
        _drillLoopAudio = _drillLoopAudio.Live ?? GameSfx.CreateLoop3D("rig_drilling_loop", Node, 0.28f, 5, 45, playNow: false);
        if (_drillLoopAudio is { IsPlaying: false } loop)
            loop.Play();
    }

    private static float FactorOr1(float factor) => factor > 0.01f ? factor : 1;
}
