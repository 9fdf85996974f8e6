/*
 * Runs the hose through its three states: docked, carried by a player, attached to a tank.
 * Interact chooses the transition, and LateFrame then keeps the nozzle at the holder or at the
 * tank's inlet. Both go through TryReach, which enforces the length, so walking or driving too far
 * ends in ReturnToDock. SnapToDock clears the holder and both tank references together, and every
 * move of the nozzle redraws the sagging line.
 */
namespace Quarnby;

/// <summary>The nozzle of the hub's hose. The player carries it to a tanker; pulled too far, it goes back to its dock.</summary>
public sealed partial class RefineryHose : RefineryPoint<(RefineryHose.HoseState State, bool HasProduct, bool IsNearTank, int? Pumped)>
{
    /// <summary>
    /// Seconds between searches for a tank, so that the physics query does not run each frame while
    /// the nozzle is carried.
    /// </summary>
    private const float NearCheckInterval = 0.25f;
    private const float LeastSag = 0.15f;
    private const int CarriedPriority = 50;

    public enum HoseState
    {
        Docked = 0,
        Carried = 1,
        Attached = 2,
    }

    public RefineryProductHub? hub;

    /// <summary>Where the hose leaves the hub, and where the nozzle rests.</summary>
    public Node? hoseAnchor,
        dockPoint;
    public float maxLength = 25,
        sagDepth = 1.5f;
    public int segments = 12;
    public LineRenderer? line;
    public float holdForward = 0.7f,
        holdUp = 1;
    public float attachRange = 4;
    public int vehicleLayers = Physics.AllLayers;

    private readonly List<Collider> _overlap = new(32);
    private Vector3[] _points = [];
    private PlayerInteraction? _holder;
    /// <summary>
    /// The result of the last search, so it can lag behind the player by up to NearCheckInterval.
    /// </summary>
    private VehicleOilTank? _nearTank;
    private float _nearCheckTimer;

    public HoseState State { get; private set; }

    public override bool IsAvailable => hub.Live is not null;
    public override InteractionSlot Slot => InteractionSlot.Item;

    /// <summary>
    /// A carried hose outranks the rest, since the player must be able to attach or return it. It
    /// drops to the hint level when docked with no product, or with product while the hands are
    /// busy.
    /// </summary>
    public override int FocusPriority =>
        State == HoseState.Carried ? CarriedPriority
        : State == HoseState.Attached || (HasProduct && !LocalHandsBusy) ? 0
        : HintPriority;

    public override InteractionIcon PromptIcon =>
        State switch
        {
            HoseState.Docked => HasProduct ? IconOr(InteractionIcon.TakePack) : InteractionIcon.Blocked,
            HoseState.Carried when _nearTank.Live is null => IconOr(InteractionIcon.PutPack),
            _ => IconOr(InteractionIcon.Transfer),
        };

    /// <summary>
    /// Pumped is the tank's present content, not the amount moved in this session, and is null
    /// unless the pump runs. That null is how BuildPrompt tells pumping from merely being attached.
    /// </summary>
    protected override (HoseState State, bool HasProduct, bool IsNearTank, int? Pumped) Shown =>
        (State, HasProduct, _nearTank.Live is not null, _pumping ? _tank.Live?.CurrentUnits : null);

    private bool HasProduct => hub.Live is { HasAnyProduct: true };

    protected override void Created()
    {
        hub ??= this.FindOwner<RefineryProductHub>("шланг не работает");
        line ??= Get<LineRenderer>();
        // One point more than there are segments, so 12 give 13. The floor of 3 keeps a middle
        // point for the sag and keeps the division in DrawLine away from zero.
        _points = new Vector3[Math.Max(3, segments + 1)];
        pumpAudio ??= GameSfx.CreateLoop3D("tank_pump_loop", Node, 0.7f, 3, 25, playNow: false);
    }

    protected override void Activated() => SnapToDock();

    protected override void LateFrame()
    {
        if (State == HoseState.Carried)
            UpdateCarried();
        else if (State == HoseState.Attached)
            UpdateAttached();
    }

    /// <summary>
    /// Only stops the pump and its sound; State is left as it is, and Activated docks the nozzle
    /// when the component comes back.
    /// </summary>
    protected override void Deactivated() => SetPumping(false);

    /// <summary>
    /// The order matters: attached and carried are settled first, so the tests for product and busy
    /// hands concern only a docked nozzle. A carried nozzle attaches if a tank is near and
    /// otherwise goes home.
    /// </summary>
    public override void Interact(PlayerInteraction player)
    {
        if (State == HoseState.Attached)
            Detach(player);
        else if (State == HoseState.Carried && _nearTank.Live is { } tank)
            Attach(tank);
        else if (State == HoseState.Carried)
            ReturnToDock();
        else if (!HasProduct)
            Explain();
        else if (player.Carry is { HasCargo: true })
            HudHintToastUI.Instance?.Show(Loc.GetOr("trunk_hands_busy", "Руки заняты"));
        else
            Take(player);
    }

    protected override string BuildPrompt((HoseState State, bool HasProduct, bool IsNearTank, int? Pumped) shown) =>
        shown switch
        {
            { State: HoseState.Docked, HasProduct: true } => Loc.GetOr("refinery_hose_take", "Взять шланг"),
            { State: HoseState.Docked } => Loc.GetOr("refinery_hub_empty", "Цистерна пуста"),
            { State: HoseState.Carried, IsNearTank: false } => Loc.GetOr("refinery_hose_return", "Вернуть шланг"),
            { State: HoseState.Carried } => Loc.GetOr("refinery_hose_attach", "Подключить шланг"),
            { Pumped: { } units } when _tank.Live is { } tank => Loc.GetOr(
                "refinery_hose_pumping",
                "Качаем {0}: {1}/{2}",
                ResourceWarehouse.NameOf(hub!.ResolvePumpProduct(tank)),
                units,
                tank.Capacity
            ),
            _ => Loc.GetOr("refinery_hose_detach", "Отсоединить шланг"),
        };

    private void Take(PlayerInteraction player)
    {
        GameSfx.Play3D("pack_load", Node.Position, 0.8f, 3, 25, 0.1f);
        (State, _holder, _nearCheckTimer) = (HoseState.Carried, player, NearCheckInterval);
        UpdateCarried();
    }

    private void UpdateCarried()
    {
        // The hose is dropped when the holder is gone or disabled, picks up cargo, or the local
        // game has a driven car. A holder with no Carry at all passes.
        if (
            _holder.Live is not { IsActiveAndEnabled: true, Carry: not { HasCargo: true } } holder
            || CarEnterExit.CurrentDrivenCar.Live is not null
        )
        {
            ReturnToDock();
            return;
        }
        var player = holder.Node;
        // On failure the nozzle is already docked, and going on would overwrite the dock's
        // rotation with the player's.
        if (!TryReach(player.Position + (player.Forward * holdForward) + (Vector3.UnitY * holdUp)))
            return;
        Node.Rotation = player.Rotation;
        _nearCheckTimer += Time.Delta;
        if (_nearCheckTimer >= NearCheckInterval)
            (_nearCheckTimer, _nearTank) = (0, FindNearTank());
    }

    /// <summary>Moves the nozzle there, or back to the dock when the hose is too short.</summary>
    private bool TryReach(Vector3 point)
    {
        // Without an anchor no length is checked. At exactly maxLength the hose still reaches.
        if (hoseAnchor.Live is { } anchor && Vector3.Distance(anchor.Position, point) > maxLength)
        {
            HudHintToastUI.Instance?.Show(Loc.GetOr("refinery_hose_too_far", "Шланг не дотягивается"));
            ReturnToDock();
            return false;
        }
        Node.Position = point;
        DrawLine();
        return true;
    }

    /// <summary>
    /// Picks the tank whose inlet is closest to the nozzle, or null. The sphere only has to touch a
    /// collider, so an inlet farther off than attachRange can still be chosen. Several colliders of
    /// one tank do no harm, as an equal distance replaces nothing.
    /// </summary>
    private VehicleOilTank? FindNearTank()
    {
        Physics.OverlapSphere(Node.Position, attachRange, _overlap, vehicleLayers);
        var (nearest, least) = (default(VehicleOilTank), float.MaxValue);
        foreach (var collider in _overlap)
            if (
                collider.Node.GetInParents<VehicleOilTank>() is { } tank
                && Vector3.Distance(tank.InletPosition, Node.Position) is var way
                && way < least
            )
                (nearest, least) = (tank, way);
        _overlap.Clear();
        return nearest;
    }

    private void ReturnToDock()
    {
        // This is the way back during play, because it closes the pumping session; SnapToDock
        // alone neither stops the pump nor saves.
        FinishPumping();
        SnapToDock();
    }

    private void SnapToDock()
    {
        State = HoseState.Docked;
        (_holder, _tank, _nearTank) = (null, null, null);
        if (dockPoint.Live is { } dock)
            Node.SetPlace(dock.Position, dock.Rotation);
        DrawLine();
    }

    private void DrawLine()
    {
        if (line.Live is not { } hose || hoseAnchor.Live is not { } anchor)
            return;
        var span = Node.Position - anchor.Position;
        // The sag grows with the distance: at 12.5 of 25 it is 1.5 × 0.5 + 0.15 = 0.9, and fully
        // stretched 1.65.
        var sag = (sagDepth * Maths.Clamp01(span.Length() / maxLength)) + LeastSag;
        // The yard is level, and the hose lies on it rather than under it.
        var ground = (hub.Live?.Node.Position.Y ?? float.MinValue) + hose.Width;
        for (var i = 0; i < _points.Length; i++)
        {
            var along = (float)i / (_points.Length - 1);
            var point = anchor.Position + (span * along);
            // The sine is 0 at both ends and 1 halfway, so the line meets anchor and nozzle and
            // hangs deepest between them. Without a hub the ground is so low that it never lifts a
            // point.
            _points[i] = point with { Y = MathF.Max(ground, point.Y - (sag * MathF.Sin(MathF.PI * along))) };
        }
        hose.Set(_points);
    }
}
