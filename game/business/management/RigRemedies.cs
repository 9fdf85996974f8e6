using static Quarnby.ManagementAttention;

namespace Quarnby;

/// <summary>What the company can do at once about rigs that stand: at one, or at all that have the same problem.</summary>
/// <param name="Runs">That can start now, where several pads are full.</param>
internal readonly record struct RigRemedies(bool HasLandman, bool IsDriverReady, int Runs)
{
    public static RigRemedies For(List<Item> problems)
    {
        var arePadsFull = problems.Exists(static problem => problem is { Kind: Kind.RigPadFull, Rigs: > 1 });
        return new(
            RigRemoteActions.HasLandman,
            StaffManager.Instance?.CountDriversReadyForDelivery() > 0,
            arePadsFull ? RigBulkActions.CountRuns(RigsWith(Kind.RigPadFull)) : 0
        );
    }

    /// <summary>None: it takes a landman or a driver first, or isn't about rigs.</summary>
    public (string Label, Action Run)? Of(Item problem)
    {
        if (!HasLandman)
            return null;
        var (kind, rig, price) = (problem.Kind, problem.Rig, RigRemoteActions.FuelPricePerLiter);
        return kind switch
        {
            Kind.RigBroken => (
                Loc.GetOr("mgmt_att_act_repair", "Починить · ${0}", $"{problem.Cost:N0}"),
                AtRigs(() => RigRemoteActions.Repair(rig), RigBulkActions.Repair)
            ),
            Kind.RigNoFuel => (
                Loc.GetOr("mgmt_att_act_refuel", "Заправить · ${0}", $"{problem.Cost:N0}"),
                AtRigs(() => RigRemoteActions.RefuelToFull(rig, price), rigs => RigBulkActions.Refuel(rigs, price))
            ),
            Kind.RigPadFull when IsDriverReady => (
                rig is null ? RigBulkActions.SendLabel(Runs) : RigRemoteActions.SendLabel,
                AtRigs(() => RigRemoteActions.SendToWarehouse(rig), RigBulkActions.SendToWarehouse)
            ),
            Kind.RigStopped => (Loc.GetOr("mgmt_rig_start", "Запустить"), AtRigs(() => RigRemoteActions.Start(rig), RigBulkActions.Start)),
            _ => null,
        };

        Action AtRigs(Action atOne, Action<List<OilRigController>> atAll) => rig is null ? () => atAll(RigsWith(kind)) : atOne;
    }
}
