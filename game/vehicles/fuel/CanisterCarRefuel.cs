namespace Quarnby;

/// <summary>The fuel flap of a vehicle, where the player on foot pours in a canister.</summary>
public sealed class CanisterCarRefuel : Interactable
{
    private const float LeastRoom = 0.5f;
    private const int PourExp = 4;

    public static Signal<Veltra_FuelTank, float> OnCanisterPoured { get; } = new();

    public Veltra_FuelTank? fuelTank;

    private float _promptLiters = -1;
    private string _prompt = "";

    public override InteractionSlot Slot => InteractionSlot.Item;
    public override bool IsAvailable => Held is not null;
    public override int FocusPriority => IsFull ? HintPriority : 0;
    public override InteractionIcon PromptIcon => Held is null ? base.PromptIcon : InteractionIcon.RefuelCanister;

    public override string PromptText
    {
        get
        {
            if (Held is not { } canister)
                return base.PromptText;
            if (_promptLiters == canister.FuelAmount)
                return _prompt;
            _promptLiters = canister.FuelAmount;
            return _prompt = Loc.GetOr("car_refuel_prompt", "Залить канистру (+{0:0} л)", _promptLiters);
        }
    }

    private static FuelCanister? Held => LocalCarry?.CarriedCanister;

    private Veltra_FuelTank? Tank =>
        fuelTank.Live
        ?? (
            fuelTank =
                Node.GetInParents<Veltra_CarController>()?.Node.GetInChildren<Veltra_FuelTank>(evenInactive: true)
                ?? Node.GetInParents<Veltra_FuelTank>()
        );

    private bool IsFull => Tank is { } tank && tank.MaxFuelLiters - tank.CurrentFuelLiters < LeastRoom;

    public override void Interact(PlayerInteraction player)
    {
        var hands = player.Live?.Carry ?? LocalCarry;
        if (hands is not { HasCanister: true })
        {
            FuelNews.Tell(
                Loc.GetOr("car_refuel_need_canister_title", "Нужна канистра"),
                Loc.GetOr("car_refuel_need_canister_body", "Канистра продаётся на заправке — кнопка в панели.")
            );
        }
        else if (Tank is not { } tank)
            Log.Warning("[CanisterCarRefuel] Veltra_FuelTank не найден на машине!", this);
        else if (IsFull)
        {
            FuelNews.Tell(
                Loc.GetOr("car_refuel_full_title", "Бак уже полон"),
                Loc.GetOr("car_refuel_full_body", "Канистра не потрачена — оставьте её на потом.")
            );
        }
        else if (hands.TakeCarriedCanister() is { } canister)
            Pour(canister, tank);
    }

    private void Pour(FuelCanister canister, Veltra_FuelTank tank)
    {
        var litres = Math.Min(canister.FuelAmount, tank.MaxFuelLiters - tank.CurrentFuelLiters);
        tank.SetFuelLiters(tank.CurrentFuelLiters + litres);
        canister.Node.Destroy();
        EngineAfterRefuelling.Start(tank);
        GameSfx.Play3D("canister_pour", Node.Position, 1, 3, 20);
        PlayerLevelSystem.Instance?.AddExp(PourExp);
        OnCanisterPoured.Raise(tank, litres);
        SaveManager.Instance?.QuickSave();
    }
}
