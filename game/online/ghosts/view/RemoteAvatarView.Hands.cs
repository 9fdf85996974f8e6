namespace Quarnby;

// What the figure holds. It hangs on the bones of the skin and goes with them, so any of it may have to be made again.
public sealed partial class RemoteAvatarView
{
    private const float HeldRetrySeconds = 1;

    private bool _carryingBarrel;
    private (byte Kind, byte Arg) _carry,
        _heldGhostKey;
    private ItemData? _heldItem;
    private double _nextHeldRetry;
    private byte _chopState;
    private HarvestToolKind _toolGhostKind;
    private Node? _barrelGhost,
        _heldGhost,
        _toolGhost;

    private bool CarriesWithOneHand => _carry.Kind == LocalPlayerRig.CarryCanister || _heldItem is { holdOneHanded: true };
    private bool CarriesWithBothHands => _carryingBarrel || (_carry.Kind != LocalPlayerRig.CarryNone && !CarriesWithOneHand);
    private bool CanShowHands => IsWalking && IsCharacterShown;

    /// <param name="arg">The resource of a pack, or the code of an item.</param>
    public void OnCarryState(byte kind, byte arg)
    {
        if (Changes(ref _carry, (kind, arg)))
            _heldItem = kind == LocalPlayerRig.CarryItem ? ItemRegistry.Instance?.FromNetCode(arg) : null;
        else if (kind == LocalPlayerRig.CarryNone || _heldGhost.Live is not null || Time.Now < _nextHeldRetry)
            return;
        UpdateCarryVisual();
    }

    private void UpdateCarryVisual()
    {
        var (barrel, held) = (UpdateBarrelVisual(), UpdateHeldVisual());
        _charGhost.Live?.Get<CarryGrip>()?.HoldModel(barrel ?? held);
    }

    /// <returns>The barrel, when it is shown.</returns>
    private Node? UpdateBarrelVisual()
    {
        if (!_carryingBarrel || !CanShowHands || !_charRig!.TryGetActiveCarry(out var socket, out var position, out var euler))
            return Stow(_barrelGhost);
        _barrelGhost = _barrelGhost.Live ?? GhostModelFactory.CreateBarrelGhost(_visualRoot);
        return Hold(_barrelGhost, socket, position, Maths.FromAngles(euler));
    }

    /// <returns>The pack, canister or item, when it is shown.</returns>
    private Node? UpdateHeldVisual()
    {
        if (_carry.Kind == LocalPlayerRig.CarryNone || !CanShowHands)
            return Stow(_heldGhost);
        if (Changes(ref _heldGhostKey, _carry))
            _heldGhost.Live?.Destroy();
        _heldGhost = _heldGhost.Live ?? CreateHeldGhost();
        if (_heldGhost is null)
            _nextHeldRetry = Time.Now + HeldRetrySeconds;
        var hasSocket = CarriesWithOneHand
            ? _charRig!.TryGetCanisterCarry(out var socket, out var position, out var euler)
            : _charRig!.TryGetActiveCarry(out socket, out position, out euler);
        if (!hasSocket)
            return Stow(_heldGhost);
        var (ownPosition, ownEuler) = HeldOffsets();
        return Hold(_heldGhost, socket, position + ownPosition, Maths.Then(Maths.FromAngles(ownEuler), Maths.FromAngles(euler)));
    }

    private Node? CreateHeldGhost() =>
        _carry.Kind switch
        {
            LocalPlayerRig.CarryPack => GhostModelFactory.CreatePackGhost((ResourceType)_carry.Arg, _visualRoot),
            LocalPlayerRig.CarryCanister => GhostModelFactory.CreateCanisterGhost(_visualRoot),
            _ => GhostModelFactory.CreatePropGhost("held_" + _heldItem?.itemId, _heldItem?.worldPrefab?.Node, _visualRoot),
        };

    private (Vector3 Position, Vector3 Euler) HeldOffsets()
    {
        if (_heldItem is { } item)
            return (item.holdPositionOffset, item.holdEulerOffset);
        var pack = _carry.Kind == LocalPlayerRig.CarryPack ? CargoPackCatalog.Instance.GetPrefab((ResourceType)_carry.Arg) : null;
        return pack?.Get<CargoPack>()?.GetHandOffsetsFor(_charRig!.AppliedSkinId, _characterId) ?? default;
    }

    private void ApplyChopState()
    {
        if (CharacterAnimator is not { } animator)
            return;
        var kind = _chopState >= 2 ? HarvestToolKind.Pickaxe : HarvestToolKind.Axe;
        var chops = _chopState != 0 && IsWalking;
        animator.SetBool("IsChopping", chops);
        animator.SetBool("IsMining", kind == HarvestToolKind.Pickaxe);
        if (chops && IsCharacterShown)
            ShowToolGhost(kind);
        else
            Stow(_toolGhost);
    }

    /// <summary>Nobody tells which tool the owner has bought: the plain ones of this game's player stand for all.</summary>
    private void ShowToolGhost(HarvestToolKind kind)
    {
        if (LocalPlayerRig.PlayerTransform?.GetInChildren<PlayerChopTool>(evenInactive: true) is not { } tools)
            return;
        if (Changes(ref _toolGhostKind, kind))
            _toolGhost.Live?.Destroy();
        _toolGhost = _toolGhost.Live ?? GhostModelFactory.CreateToolGhost(tools.GetToolPrefab(kind), _visualRoot);
        tools.GetOffsetsFor(kind, _charRig!.AppliedSkinId, _characterId, out var position, out var euler);
        Hold(_toolGhost, _charGhost!.FindDeep(tools.handBone), position, Maths.FromAngles(euler));
    }

    private Node? Hold(Node? thing, Node? socket, Vector3 position, Quaternion rotation)
    {
        if (thing is null || socket is null)
            return Stow(thing);
        thing.SetParent(socket, keepPlace: false);
        thing.SetLocalPlace(position, rotation);
        thing.IsActive = true;
        return thing;
    }

    /// <returns>Nothing, for that is what the hands show of it.</returns>
    private Node? Stow(Node? thing)
    {
        thing.Live?.IsActive = false;
        thing.Live?.SetParent(_visualRoot, keepPlace: false);
        return null;
    }
}
