namespace Quarnby;

/// <summary>
/// Stands for one other player of the room: turns their samples and properties into a ghost that moves smoothly through
/// the world. It sends nothing.
/// </summary>
// Before all that hangs on a ghost or follows one.
[CallOrder(-1200)]
public sealed partial class RemoteAvatarView : Component
{
    private static readonly List<RemoteAvatarView> Views = [];

    private RoomPlayer? _owner;

    /// <summary>Carries every model that moves with the player.</summary>
    private Node _visualRoot = null!;

    /// <summary>The oldest first.</summary>
    public static IReadOnlyList<RemoteAvatarView> Active => Views;

    public int OwnerActorNumber => _owner?.ActorNumber ?? 0;
    public string OwnerNickname => Sanitize(_owner?.Nickname);
    public bool IsPartyMember => PartyManager.Instance?.IsMember(OwnerActorNumber) ?? false;

    internal static int LocalActorNumber => Rooms.LocalPlayer?.ActorNumber ?? 0;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => Views.Clear();

    protected override void Frame()
    {
        ApplyPendingSkin();
        if (!_hasFirstPacket || _owner is null)
            return;
        _consume?.Tick();
        if (_vehicleHoldActive && Time.Now > _holdUntil)
            ReleaseVehicleHold();
        KeepPassengerSeated();
        if (_farSleep && Time.Now < _nextFarSleepTick)
            return;
        var target = ReckonedTarget();
        UpdateCulling();
        _farSleep = !_visualRoot.IsActive;
        if (_farSleep)
        {
            SleepAt(target);
            return;
        }
        var (way, turn) = MoveTowards(target);
        if (Time.Delta <= GhostGround.ShortestFrame)
            return;
        AnimateCharacter(way);
        TurnWheels(way, turn);
    }

    protected override void LateFrame() => PlaceNameplate();

    protected override void Destroyed()
    {
        Views.Remove(this);
        foreach (var free in (ReadOnlySpan<Node?>)[_charGhost, _parkedRoot, _petRoot, _trailerRoot, _holdRoot])
            free.Live?.Destroy();
    }

    public static RemoteAvatarView? FindByActor(int actorNumber)
    {
        foreach (var view in Views)
            if (!view.IsDestroyed && view.OwnerActorNumber == actorNumber)
                return view;
        return null;
    }

    /// <summary>The one that culling and nameplates go by.</summary>
    public static Camera? GetCamera() => Camera.Main.Live;

    public void Init(RoomPlayer owner)
    {
        if (_owner is not null)
            return;
        _owner = owner;
        Views.Add(this);
        _visualRoot = new("Visual", Node);
        CreateNameplate();
        ApplyProps(owner.Properties);
        TrySetupMapPoi();
        Listen(Rooms.PlayerPropertiesChanged, HandlePropertiesChanged);
        Listen(PartyManager.Instance?.OnPartyChanged, RefreshOverlays);
        Listen(LiveOps.OnChanged, HandleLiveOpsChanged);
        GhostVehicleInteractable.Attach(this, Node, parkedMode: false);
        GhostPlayerActionsUI.Ensure();
        ShowProperties();
    }

    /// <summary>A node that stands in the world by itself, and goes with the view.</summary>
    private Node NewFreeNode(string prefix) => Node.Scene!.Add(prefix + OwnerActorNumber);

    private static void Hang(Node ghost, Node parent)
    {
        ghost.SetParent(parent, keepPlace: false);
        ghost.SetLocalPlace(Vector3.Zero, Quaternion.Identity);
    }
}
