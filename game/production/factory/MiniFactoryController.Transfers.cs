/*
 * Moves packs between the factory's stocks and hands, vehicles or the conveyor, and keeps track of
 * the canisters at the outlet. Intake checks type and room, then adds to _input and grants
 * experience. MoveToHands and MoveToVehicle place a pack first and take its units from the stock
 * only when that worked. Units given back from the input are noted in _expFree, so bringing them
 * in again earns nothing. Canisters are scene objects and not stock; their list limits how many
 * more can be made.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

// Packs on their way in and out. A transfer that can't happen changes nothing.
public sealed partial class MiniFactoryController
{
    public const int MaxCanistersAtOutput = 3;
    private const float OutletRadius = 6,
        CanisterPitch = 0.7f,
        CanisterDrop = 0.3f;
    private const string PackSound = "pack_load";

    public enum IntakeState
    {
        EmptyHands,
        WrongCargo,
        Full,
        Ready,
    }

    private readonly List<FuelCanister> _canisters = [];

    public PlayerCarry? ResolvePlayerCarry() => PlayerInteraction.FindLocalCarry();

    /// <summary>
    /// Once a pack is seen, type and units describe it even if it is refused. With empty hands or
    /// other cargo they are Metal and 0 and mean nothing.
    /// </summary>
    public IntakeState EvaluateIntake(PlayerCarry? carry, out ResourceType type, out int units)
    {
        (type, units) = (ResourceType.Metal, 0);
        if (carry is not { HasCargo: true })
            return IntakeState.EmptyHands;
        if (carry.CarriedPack is not { } pack)
            return IntakeState.WrongCargo;
        (type, units) = (pack.CargoType, pack.Units);
        return !AcceptsInput(type) ? IntakeState.WrongCargo
            : HasRoomFor(type, units) ? IntakeState.Ready
            : IntakeState.Full;
    }

    /// <summary>The units are the factory's; the pack that showed them is the caller's.</summary>
    public bool TryIntakePackFromHands(PlayerCarry? carry, Vector3 fxPosition, [NotNullWhen(true)] out CargoPack? pack)
    {
        // The check comes first so that a refused pack stays in the player's hands.
        pack = EvaluateIntake(carry, out var type, out var units) == IntakeState.Ready ? carry!.TakeCarriedPack() : null;
        if (pack is null)
            return false;
        // Experience may bring a save, which must not find the pack lying around as well.
        pack.Node.SetParent(Node);
        // A pack that reports no units still counts as one.
        _input.Add(type, Math.Max(1, units));
        PlaySfx(intakeSfxId, PackSound, fxPosition);
        GrantIntakeExp(type, units);
        AnnounceChange();
        return true;
    }

    public bool TryIntakeFromHands(PlayerCarry? carry, Vector3 fxPosition)
    {
        if (!TryIntakePackFromHands(carry, fxPosition, out var pack))
            return false;
        pack.Node.Destroy();
        return true;
    }

    public int CountVehicleAccepted(VehicleCargo? cargo)
    {
        // Counts what is wanted, not what fits; room is checked pack by pack in
        // IntakeOnePackFromVehicle.
        var units = 0;
        foreach (var type in _accepted)
            if (cargo?.CountUnits(type) is > 0 and var aboard && IsOfUse(type))
                units += aboard;
        return units;
    }

    /// <summary>Logs for the sawmill stay on the truck as long as no recipe that the player knows burns them.</summary>
    private bool IsOfUse(ResourceType type)
    {
        // Level locks don't matter here: goods for a recipe that only lacks a level are taken in
        // already.
        foreach (var recipe in recipeCatalog)
            if (recipe.AcceptsInput(type) && GetLockKind(recipe) is not (LockKind.Research or LockKind.Book))
                return true;
        return false;
    }

    /// <summary>Answers its units. A series of these ends with <see cref="NotifyVehicleIntakeFinished"/>.</summary>
    public int IntakeOnePackFromVehicle(VehicleCargo? cargo)
    {
        if (cargo is null)
            return 0;
        // Takes the first useful type aboard, in the order of _accepted. If that one doesn't fit,
        // the answer is 0 and no later type is tried, so 0 means either nothing to take or no
        // room.
        foreach (var type in _accepted)
        {
            var size = cargo.PeekPackUnits(type);
            if (size <= 0 || !IsOfUse(type))
                continue;
            if (!HasRoomFor(type, size))
                return 0;
            var units = cargo.RemoveOnePack(type);
            _input.Add(type, units);
            GrantIntakeExp(type, units);
            OnVehiclePackIntake.Raise(type);
            return units;
        }
        return 0;
    }

    public void NotifyVehicleIntakeFinished(int totalUnits, Vector3 fxPosition)
    {
        // One sound and one announcement for the whole series, and none if nothing came in.
        if (totalUnits < 1)
            return;
        PlaySfx(intakeSfxId, PackSound, fxPosition);
        AnnounceChange();
    }

    public bool TryTakeToHands(ResourceType type, PlayerCarry? carry, Vector3 position) =>
        MoveToHands(_output, type, carry, position, returnedInput: false);

    public bool TryTakeInputToHands(ResourceType type, PlayerCarry? carry, Vector3 position) =>
        CanReturnInput(type) && MoveToHands(_input, type, carry, position, returnedInput: true);

    /// <summary>
    /// Answers packs, not units, and may load fewer than maxPacks.
    /// </summary>
    public int LoadVehicle(ResourceType type, VehicleCargo? cargo, int maxPacks) =>
        MoveToVehicle(_output, type, cargo, maxPacks, returnedInput: false);

    public int ReturnToVehicle(ResourceType type, VehicleCargo? cargo, int maxPacks) =>
        CanReturnInput(type) ? MoveToVehicle(_input, type, cargo, maxPacks, returnedInput: true) : 0;

    /// <summary>For the conveyor, which has a pack to show for it already.</summary>
    public bool TakeOutputPack(ResourceType type)
    {
        // Takes a full pack's units without making a pack; less than a full pack stays where it
        // is.
        if (PacksAvailable(type) < 1)
            return false;
        _output.Take(type, UnitsPerPack(type));
        AnnounceChange();
        return true;
    }

    /// <summary>Those that still lie at the outlet.</summary>
    public int CountLiveCanisters()
    {
        // Goes backwards so that RemoveAt doesn't shift entries still to be checked. Counting thus
        // also prunes the list, on which FreeCanisterSpot relies.
        for (var i = _canisters.Count - 1; i >= 0; i--)
            if (!LiesAtOutlet(_canisters[i]))
                _canisters.RemoveAt(i);
        return _canisters.Count;
    }

    /// <summary>
    /// Parts have no limit, in line with EvaluateStart, which lets them into the input without a
    /// check for room.
    /// </summary>
    private bool HasRoomFor(ResourceType type, int units) => RecipeCatalog.IsPart(type) || units <= InputFreeSpace;

    private void GrantIntakeExp(ResourceType type, int units)
    {
        // Uses up the noted units first. A pack of 10 with 10 noted gives nothing; with 4 noted it
        // gives 1 point, and the 4 are spent. The point is per pack, whatever its size.
        if (_expFree.Take(type, units) < units)
            PlayerLevelSystem.Instance?.AddExp(1, type);
    }

    private bool MoveToHands(ResourceCounts stock, ResourceType type, PlayerCarry? carry, Vector3 position, bool returnedInput)
    {
        // SpawnPack stands last, so no pack is made that a failed check would leave behind.
        if (carry is not { HasCargo: false } || stock[type] < UnitsPerPack(type) || SpawnPack(type, position) is not { } pack)
            return false;
        pack.EnsureWorldPickable();
        if (returnedInput)
            pack.MarkHaulExpSpent();
        // The stock is still untouched here, so destroying the pack undoes everything.
        if (!carry.TryPickUpPack(pack))
        {
            pack.Node.Destroy();
            return false;
        }
        GiveOutPack(stock, type, returnedInput);
        PlaySfx(outputSfxId, PackSound, position);
        AnnounceChange();
        return true;
    }

    private int MoveToVehicle(ResourceCounts stock, ResourceType type, VehicleCargo? cargo, int maxPacks, bool returnedInput)
    {
        if (maxPacks < 1 || cargo is null)
            return 0;
        if (CargoPackCatalog.Instance.GetPrefab(type) is null)
        {
            Log.Warning($"[MiniFactory] В CargoPackCatalog нет префаба пака {type} — погрузка невозможна.", this);
            return 0;
        }
        var packs = 0;
        // Only full packs go out: 25 units at 10 per pack give 2 packs and leave 5. If the vehicle
        // refuses one, those already loaded stay and are counted.
        for (; packs < maxPacks && cargo.HasFreeSlot && stock[type] >= UnitsPerPack(type); packs++)
        {
            if (!(returnedInput ? cargo.TrySpawnPack(type) : cargo.TrySpawnFreshPack(type)))
                break;
            GiveOutPack(stock, type, returnedInput);
        }
        if (packs > 0)
        {
            PlaySfx(outputSfxId, PackSound, cargo.Node.Position);
            AnnounceChange();
        }
        return packs;
    }

    private void GiveOutPack(ResourceCounts stock, ResourceType type, bool returnedInput)
    {
        // Notes the amount that was really taken, which GrantIntakeExp sets off against the next
        // intake.
        var units = stock.Take(type, UnitsPerPack(type));
        if (returnedInput)
            _expFree.Add(type, units);
    }

    private CargoPack? SpawnPack(ResourceType type, Vector3 position) =>
        CargoPackCatalog.Instance.MakePack(type, position, "[MiniFactory]", this);

    /// <summary>
    /// Destroyed or loaded canisters are ruled out before the position is read. Squared lengths are
    /// compared, 36 for the radius of 6, which saves the root.
    /// </summary>
    private bool LiesAtOutlet(FuelCanister canister) =>
        canister is { IsDestroyed: false, IsLoaded: false }
        && Vector3.DistanceSquared(canister.Node.Position, OutputSpawnPosition) <= OutletRadius * OutletRadius;

    private void SpawnCanister()
    {
        if (canisterPrefab?.Copy(position: FreeCanisterSpot(), rotation: Quaternion.Identity).Get<FuelCanister>() is not { } canister)
        {
            Log.Warning("[MiniFactory] Не назначен canisterPrefab — канистра не создана (Professions → 8).", this);
            return;
        }
        canister.DetachFromCargo();
        // From here on it counts towards MaxCanistersAtOutput.
        _canisters.Add(canister);
    }

    /// <summary>The first gap in the row: the player may have taken any of them.</summary>
    private Vector3 FreeCanisterSpot()
    {
        // Steps along the row until no canister is near the spot. With canisters at 0 and 1.4, the
        // spot 0 is taken and 0.7 is free. As many steps as there are canisters are enough, since
        // each can block only one spot.
        var spot = OutputSpawnPosition;
        for (var left = CountLiveCanisters(); left > 0 && _canisters.Exists(IsOnSpot); left--)
            spot += Node.Right * CanisterPitch;
        return spot + new Vector3(0, CanisterDrop, 0);

        // Height is ignored because canisters are dropped from above the spot. Half the pitch,
        // 0.35, keeps one canister from covering two spots.
        bool IsOnSpot(FuelCanister canister) => ((canister.Node.Position - spot) with { Y = 0 }).Length() < CanisterPitch / 2;
    }
}
