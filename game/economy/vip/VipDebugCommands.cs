namespace Quarnby;

/// <summary>Lets the developer's console try the perks without a subscription.</summary>
public sealed class VipDebugCommands : Component
{
    protected override void Started() =>
        DebugManager.Instance?.RegisterCommand(
            Loc.Get("debug_cat_misc"),
            new(
                "VIP",
                static () => VipManager.Instance?.DebugForce(!VipManager.IsActive),
                StatusGetter: static () => VipUi.StatusTitle(VipUi.CurrentState)
            )
        );
}
