namespace Quarnby;

/// <summary>The places of a vehicle for fuel canisters.</summary>
public sealed class VehicleFuelCargo : Interactable
{
    private const int LoadExp = 4,
        UnloadExp = 2;

    public Node[] canisterSlots = [];

    /// <summary>The template that saved canisters are made of.</summary>
    public Node? canisterPrefab;

    public string promptCanLoad = "fuel_cargo_load_canister";
    public string promptCanTake = "fuel_cargo_take_canister";
    public string promptEmpty = "fuel_cargo_trunk_empty";
    public string promptFull = "fuel_cargo_trunk_full";

    private FuelCanister?[] _canisters = [];
    private PlayerCarry? _playerCarry;

    public int Capacity => canisterSlots.Length;

    public int CurrentCount
    {
        get
        {
            var count = 0;
            foreach (var canister in _canisters)
                if (canister.Live is not null)
                    count++;
            return count;
        }
    }

    public bool HasFreeSlot => CurrentCount < Capacity;
    public bool HasAnyCanisters => CurrentCount > 0;

    public override InteractionSlot Slot => InteractionSlot.Item;

    public override string PromptText => Prompt.Key is { } key ? Loc.Get(key) : base.PromptText;

    public override InteractionIcon PromptIcon => Prompt.Icon ?? base.PromptIcon;

    private (string? Key, InteractionIcon? Icon) Prompt =>
        Hands?.HasCanister switch
        {
            null => default,
            true when HasFreeSlot => (promptCanLoad, InteractionIcon.PutCanister),
            true => (promptFull, InteractionIcon.Blocked),
            false when HasAnyCanisters => (promptCanTake, InteractionIcon.TakeCanister),
            false => (promptEmpty, InteractionIcon.Blocked),
        };

    private PlayerCarry? Hands => _playerCarry.Live ?? (_playerCarry = PlayerInteraction.FindLocalCarry());

    protected override void Created() => Prepare();

    public override void Interact(PlayerInteraction player)
    {
        _playerCarry = _playerCarry.Live ?? player?.Get<PlayerCarry>();
        if (Hands is not { } hands)
            Log.Warning("[VehicleFuelCargo] На игроке нет PlayerCarry, работа с канистрами невозможна.", this);
        else if (hands.HasCanister)
            TryLoadCanisterFromHands(hands);
        else
            TryTakeCanisterToHands(hands);
    }

    public bool TryLoadCanisterFromHands(PlayerCarry? carry)
    {
        if (carry is not { HasCanister: true })
            return false;
        var slot = FindFreeSlot();
        if (slot < 0 || carry.TakeCarriedCanister() is not { } canister)
            return false;
        carry.Face(canisterSlots[slot].Position);
        Put(canister, slot);
        canister.EarnHaulExp(HaulExpStage.Load, LoadExp);
        SaveManager.Instance?.QuickSave();
        return true;
    }

    /// <summary>The canister in the last place goes first.</summary>
    public bool TryTakeCanisterToHands(PlayerCarry? carry)
    {
        var slot = Array.FindLastIndex(_canisters, static canister => canister.Live is not null);
        if (carry is null or { HasCargo: true } || slot < 0)
            return false;
        var canister = _canisters[slot]!;
        _canisters[slot] = null;
        canister.DetachFromCargo();
        if (carry.TryPickUpCanister(canister))
            canister.EarnHaulExp(HaulExpStage.Unload, UnloadExp);
        else
            carry.LayNearby(canister);
        return true;
    }

    public void LoadFromSave(int count)
    {
        Prepare();
        if (count < 1)
            return;
        if (canisterPrefab is null)
        {
            Log.Warning(
                $"[VehicleFuelCargo] '{Node.Name}': canisterPrefab не назначен — {count} канистр из сейва не восстановлены. Назначь префаб Canister на префабе машины.",
                this
            );
            return;
        }
        for (; count > 0 && FindFreeSlot() is >= 0 and var slot; count--)
        {
            var canister = canisterPrefab.Copy(canisterSlots[slot]).Get<FuelCanister>()!;
            Put(canister, slot);
            canister.MarkHaulExpSpent();
        }
    }

    /// <summary>A save may bring its canisters before the vehicle is awake.</summary>
    private void Prepare()
    {
        if (_canisters.Length != canisterSlots.Length)
            _canisters = new FuelCanister?[canisterSlots.Length];
    }

    private int FindFreeSlot()
    {
        for (var i = 0; i < _canisters.Length; i++)
            if (_canisters[i].Live is null && !canisterSlots[i].IsDestroyed)
                return i;
        return -1;
    }

    private void Put(FuelCanister canister, int slot)
    {
        _canisters[slot] = canister;
        canister.AttachToCargoSlot(canisterSlots[slot]);
    }
}
