using static Quarnby.ManagementAttention;

namespace Quarnby;

/// <summary>What the company can do from afar about a rig that stands.</summary>
internal readonly record struct RigRemedies(bool HasLandman, bool IsDriverReady)
{
    public static RigRemedies Now => new(RigRemoteActions.HasLandman, StaffManager.Instance?.CountDriversReadyForDelivery() > 0);

    /// <summary>None: it takes a landman or a driver first, or isn't about a rig.</summary>
    public (string Label, Action Run)? Of(Item problem)
    {
        if (!HasLandman || problem.Rig is not { } rig)
            return null;
        return problem.Kind switch
        {
            Kind.RigBroken => (
                Loc.GetOr("mgmt_att_act_repair", "Починить · ${0}", $"{problem.Cost:N0}"),
                () => RigRemoteActions.Repair(rig)
            ),
            Kind.RigNoFuel => (
                Loc.GetOr("mgmt_att_act_refuel", "Заправить · ${0}", $"{problem.Cost:N0}"),
                () => RigRemoteActions.RefuelToFull(rig, RigRemoteActions.FuelPricePerLiter)
            ),
            Kind.RigPadFull when IsDriverReady => (RigRemoteActions.SendLabel, () => RigRemoteActions.SendToWarehouse(rig)),
            Kind.RigStopped => (Loc.GetOr("mgmt_rig_start", "Запустить"), () => RigRemoteActions.Start(rig)),
            _ => null,
        };
    }
}
