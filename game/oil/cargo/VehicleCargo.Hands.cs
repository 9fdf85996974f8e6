namespace Quarnby;

// Loading and taking out by hand.
public sealed partial class VehicleCargo
{
    private const int LoadExp = 8,
        UnloadExp = 2;

    public override InteractionSlot Slot => InteractionSlot.Item;

    public override string PromptText =>
        Hands is not { } hands ? base.PromptText
        : !hands.HasCargo ? Loc.Get(promptNoCargo)
        : HasFreeSlot ? Loc.Get(promptCanLoad)
        : Loc.Get(promptFull);

    public override InteractionIcon PromptIcon =>
        Hands is not { } hands ? base.PromptIcon
        : hands.HasCargo && HasFreeSlot ? InteractionIcon.PutBarrel
        : InteractionIcon.Blocked;

    private PlayerCarry? Hands => _playerCarry.Live ?? (_playerCarry = PlayerInteraction.FindLocalCarry());

    public override void Interact(PlayerInteraction player)
    {
        _playerCarry = _playerCarry.Live ?? player?.Get<PlayerCarry>();
        if (Hands is not { } hands)
        {
            Log.Warning("[VehicleCargo] На игроке нет PlayerCarry, загрузка бочки невозможна.", this);
            return;
        }
        if (hands.HasBarrel)
            TryLoadBarrelFromHands(hands);
        else if (hands.HasPack)
            TryLoadPackFromHands(hands);
    }

    public bool TryLoadBarrelFromHands(PlayerCarry? carry) => carry is { HasBarrel: true } && TryLoad(carry);

    public bool TryLoadPackFromHands(PlayerCarry? carry) => carry is { HasPack: true } && TryLoad(carry);

    /// <summary>The barrel in the last place goes first.</summary>
    public bool TryTakeBarrelToHands(PlayerCarry? carry) => TryTake(carry, static pack => pack.CargoType == ResourceType.Oil);

    public bool TryTakeNonOilPackToHands(PlayerCarry? carry) => TryTake(carry, static pack => pack.CargoType != ResourceType.Oil);

    private bool TryLoad(PlayerCarry carry)
    {
        var slot = FindFreeSlot();
        if (slot < 0)
        {
            Play(cargoFullSound, 1);
            return false;
        }
        if ((carry.TakeCarriedBarrel() ?? carry.TakeCarriedPack()) is not { } pack)
            return false;
        carry.Face(barrelSlots[slot].Position);
        Put(pack, slot);
        Play(loadBarrelSound, 1.25f);
        pack.EarnHaulExp(HaulExpStage.Load, LoadExp);
        TellChanged();
        return true;
    }

    private bool TryTake(PlayerCarry? carry, Predicate<CargoPack> isWanted)
    {
        if (carry is null or { HasCargo: true })
            return false;
        var slot = Array.FindLastIndex(_packs, pack => pack.Live is { } one && isWanted(one));
        if (slot < 0)
            return false;
        var pack = _packs[slot]!;
        _packs[slot] = null;
        pack.DetachFromCargo();
        if (carry.TryPickUpPack(pack))
            pack.EarnHaulExp(HaulExpStage.Unload, UnloadExp);
        else
            carry.LayNearby(pack);
        TellChanged();
        return true;
    }

    private void Put(CargoPack pack, int slot)
    {
        _packs[slot] = pack;
        pack.AttachToCargoSlot(barrelSlots[slot]);
    }

    private void Play(SoundClip? clip, float volume) => SoundSource.PlayFrom(audioSource, clip, Node.Position, volume);
}
