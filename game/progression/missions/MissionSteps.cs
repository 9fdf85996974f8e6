namespace Quarnby;

/// <summary>
/// Where the player stands in a mission: at one of its steps, or at the objective, which comes last. Steps aren't saved; they
/// are read from the world each time. One that is done makes all before it done.
/// </summary>
public static partial class MissionSteps
{
    public struct State
    {
        public int index;
        public int count;
        public bool isMain;
        public MissionStepCheck check;
        public MissionStep? step;

        /// <summary>-1 for a driver who has no vehicle to be given.</summary>
        public long current;
        public long target;
        public bool done;

        public readonly bool HasCount => target > 1;
    }

    /// <summary>The steps and the objective.</summary>
    public static int Count(MissionData? data) => (data?.steps.Length ?? 0) + 1;

    public static bool HasGuidance(MissionData? data) => Count(data) > 1;

    public static bool IsFinished(MissionRuntime? mission) => mission?.Status is MissionStatus.Completed or MissionStatus.Claimed;

    /// <summary>Of a finished mission, without the steps that weren't needed for it.</summary>
    public static void Evaluate(MissionRuntime? mission, List<State> states)
    {
        states.Clear();
        if (mission is null)
            return;
        var count = Count(mission.Data);
        var isDone = IsFinished(mission);
        for (var index = count - 1; index >= 0; index--)
        {
            var state = EvaluateRaw(mission, index, count);
            if (!state.done && IsFinished(mission) && Lasts(state.check))
                continue;
            state.done = isDone |= state.done;
            // What was brought and used up since is done all the same.
            if (isDone)
                state.current = Math.Max(state.current, state.target);
            states.Add(state);
        }
        states.Reverse();
    }

    /// <summary>False when nothing is left to do.</summary>
    public static bool TryGetCurrent(MissionRuntime? mission, out State current)
    {
        current = default;
        if (mission is null || IsFinished(mission))
            return false;
        var count = Count(mission.Data);
        for (var index = count - 1; index >= 0; index--)
        {
            var state = EvaluateRaw(mission, index, count);
            if (state.done)
                return index < count - 1;
            current = state;
        }
        return true;
    }

    /// <summary>What to do for it now: the step that he is at, or the objective itself. Nothing when it is done.</summary>
    public static MissionData? NextObjective(MissionRuntime? mission) =>
        !TryGetCurrent(mission, out var now) ? null
        : now.check == MissionStepCheck.Main ? mission!.Data
        : now.step!.AsObjective;

    /// <summary>Once done it stays so: where it isn't, it never was.</summary>
    private static bool Lasts(MissionStepCheck check) =>
        check
            is MissionStepCheck.Unlock
                or MissionStepCheck.CompanyRegistered
                or MissionStepCheck.Building
                or MissionStepCheck.PlayerLevel
                or MissionStepCheck.OwnTractor;

    /// <summary>One position, whatever those after it say.</summary>
    public static State EvaluateRaw(MissionRuntime mission, int index, int count)
    {
        var isMain = index >= count - 1;
        var step = isMain ? null : mission.Data.steps[index];
        var state = new State
        {
            index = index,
            count = count,
            isMain = isMain,
            step = step,
            check = step?.check ?? MissionStepCheck.Main,
            target = 1,
        };
        if (step is null && !isMain)
            state.done = true;
        else if (step is null or { check: MissionStepCheck.Main })
        {
            (state.current, state.target) = (mission.CurrentProgress, Math.Max(1, mission.Data.targetAmount));
            state.done = mission.IsObjectiveComplete || IsFinished(mission);
        }
        else if (CountOf(step) is { } units)
        {
            (state.current, state.target) = (units, Math.Max(1, step.target));
            state.done = units >= state.target || (step.check == MissionStepCheck.RefineryLoaded && MissionWorld.IsRefineryRunning);
        }
        else
        {
            state.done = IsMet(step);
            state.current =
                state.done ? 1
                : step.check == MissionStepCheck.DriverWithVehicle && StaffManager.Instance is { DriverNeedsVehicle: true } ? -1
                : 0;
        }
        return state;
    }

    private static long? CountOf(MissionStep step) =>
        step.check switch
        {
            MissionStepCheck.Orders => ContractManager.Instance?.Orders ?? 0,
            MissionStepCheck.PlayerLevel => PlayerLevelSystem.Instance?.Level ?? 1,
            MissionStepCheck.CargoUnits => step.TryGetEnumParam(out ResourceType load)
                ? LocalPlayerRig.GetLastCarCargo()?.CountUnits(load) ?? 0
                : 0,
            MissionStepCheck.RefineryLoaded => MissionWorld.MostCrudeInARefinery,
            MissionStepCheck.Harvested => step.TryGetEnumParam(out ResourceType raw) ? MissionWorld.Harvested(raw) : 0,
            _ => null,
        };

    private static bool IsMet(MissionStep step) =>
        step.check switch
        {
            MissionStepCheck.Unlock => SystemUnlockManager.Instance?.IsUnlocked(step.param) == true,
            MissionStepCheck.CompanyRegistered => CompanyManager.Instance is { IsRegistered: true },
            MissionStepCheck.Building => step.TryGetEnumParam(out BuildingType building)
                && ConstructionManager.Instance?.HasBuilding(building) == true,
            MissionStepCheck.Staff => step.TryGetEnumParam(out StaffType staff) && MissionWorld.HasStaff(staff),
            MissionStepCheck.DriverWithVehicle => MissionWorld.HasDriverWithVehicle,
            MissionStepCheck.ContractActive => MissionWorld.HasActiveContract,
            MissionStepCheck.ResearchStarted => ResearchLabManager.Instance is { IsResearching: true } or { ResearchedProductsCount: > 0 },
            MissionStepCheck.OwnTractor => TrailerManager.Instance is not null && TrailerManager.PlayerOwnsAnyTractor(),
            MissionStepCheck.CityOrderAccepted => CityDevelopmentManager.Instance?.ActiveOrder is not null,
            MissionStepCheck.CityImportOrdered => PortDeliveryTask.GetState().stage
                is PortDeliveryTask.Stage.WaitingDelivery
                    or PortDeliveryTask.Stage.PickupAtPort
                    or PortDeliveryTask.Stage.DeliverToCity,
            MissionStepCheck.CityGoodsInCargo => PortDeliveryTask.GetState().stage == PortDeliveryTask.Stage.DeliverToCity,
            _ => true,
        };
}
