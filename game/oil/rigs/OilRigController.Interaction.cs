/*
 * Gives the rig two separate uses. Interact finds the panel, keeps it for the next time and opens
 * it for this rig. The item members serve a carried canister: HasItemAction tells whether there is
 * one, ItemPromptText names its litres, and ItemInteract empties it into the tank and destroys it.
 */
namespace Quarnby;

// What the player can do at the rig: open its panel, and pour in a canister.
public sealed partial class OilRigController
{
    /// <summary>
    /// With maxFuel at 20, a rig holding 19.6 refuses a canister with fuel in it, and one holding
    /// 19.4 takes it. The check runs before the canister leaves the hands, so a refusal costs
    /// nothing.
    /// </summary>
    private const float LeastPourRoom = 0.5f;

    private Shown<int> _pourPromptLiters;
    private string _pourPromptCache = "";

    public override string PromptText => Loc.Get("rig_open_panel");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenRig);
    public InteractionIcon ItemPromptIcon => InteractionIcon.RefuelCanister;

    public string ItemPromptText
    {
        get
        {
            var litres = Maths.Round(LocalCarry?.CarriedCanister?.FuelAmount ?? 0);
            // Rounded before it is compared, so a change from 7.6 to 7.8 litres still reads 8 and
            // builds no new text.
            if (_pourPromptLiters.Changes(litres))
                _pourPromptCache = Loc.GetOr("rig_pour_canister_prompt", "Залить в вышку (+{0:0} л)", litres);
            return _pourPromptCache;
        }
    }

    public override void Interact(PlayerInteraction player)
    {
        if (player.Live is null)
            return;
        rigPanelUI = rigPanelUI.Live ?? FindPanel();
        if (rigPanelUI is null)
        {
            Log.Warning("OilRigPanelUI не найден в сцене.", this);
            return;
        }
        FtueTargetMarker.Instance?.Hide();
        rigPanelUI.Open(this);
    }

    public bool HasItemAction(PlayerCarry? carry) => carry is { HasCanister: true };

    public void ItemInteract(PlayerInteraction player)
    {
        if (player.Live?.Carry is not { CarriedCanister: { } held } carry)
            return;
        // A full rig would swallow the fuel for nothing.
        if (held.FuelAmount > 0 && maxFuel - CurrentFuel < LeastPourRoom)
        {
            HudHintToastUI.Instance?.Show(Loc.Get("rig_notify_tank_already_full"));
            return;
        }
        if (carry.TakeCarriedCanister() is not { } canister)
            return;
        AddFuel(canister.FuelAmount);
        canister.Node.Destroy();
        // Last, for whoever hears of it may save.
        GrantExp(WorkExp);
    }

    /// <summary>
    /// Inactive ones are searched too, since a closed panel may be switched off.
    /// </summary>
    private static OilRigPanelUI? FindPanel() => Scenes.Find<OilRigPanelUI>(evenInactive: true);
}
