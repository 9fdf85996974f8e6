/*
 * Shows the factory's stocks as packs riding on two lanes. Signals from the factory mark the belt
 * active, and Frame then moves both lanes until neither has anything left to do. On the input lane
 * packs from hands or vehicles ride to the end and vanish. On the output lane packs appear as long
 * as the stock has more than the lane shows, and surplus ones are removed when the stock changes.
 * TryPutFromHands and TryTakeOutputToHands are where the belt makes the factory change its books.
 */
namespace Quarnby;

/// <summary>
/// The factory's belt, which only mirrors the stocks: what rides in is booked already, and what rides out still is, until the
/// player takes it. So nothing of it is saved.
/// </summary>
public sealed partial class MiniFactoryConveyor : Component
{
    public const float InteractionAnchorHeight = 1;

    public enum InputState
    {
        NotConfigured,
        EmptyHands,
        WrongCargo,
        StockFull,
        BeltBusy,
        Ready,
    }

    public MiniFactoryController? factory;

    /// <summary>Their children are the points, in the direction of travel.</summary>
    public Node? inLane,
        outLane;
    public float beltSpeed = 1.5f;
    public float packSpacing = 0.9f;
    public int maxOutputPacks = 12;

    /// <summary>Packs from a vehicle that may wait for a place; more get no picture.</summary>
    public int maxVehicleVisuals = 8;
    public float packHeightOffset = 0.05f;
    public Vector3 packEulerOnBelt;
    public float takeReachDistance = 1;
    public float cornerSmoothing = 0.35f;

    public MiniFactoryController? Factory => factory.Live;
    public bool HasInLane => _in.IsConfigured;
    public bool HasOutLane => _out.IsConfigured;
    /// <summary>
    /// As many as fit at the given spacing, with one at the very end: 5 m at 0.9 m makes 5 gaps and
    /// so 6 packs. It is never more than maxOutputPacks, but at least 1.
    /// </summary>
    public int OutputCapacity => Math.Max(1, Math.Min(maxOutputPacks, (int)(_out.Length / packSpacing) + 1));
    public int InputOnBelt => _in.Items.Count;
    public int OutputOnBelt => _out.Items.Count;
    /// <summary>
    /// The foremost pack need not have arrived: it can be taken from takeReachDistance before the
    /// end, and from 1 cm at the least.
    /// </summary>
    public bool HasTakeableOutput => OutputOnBelt > 0 && _out.Items[0].s >= _out.Length - MathF.Max(0.01f, takeReachDistance);
    public ResourceType FrontOutputType => OutputOnBelt > 0 ? _out.Items[0].type : ResourceType.Metal;
    public bool IsInStartFree => _in.IsStartFree;
    public Vector3 InStartPos => _in.PointAt(0);
    /// <summary>
    /// The distance exceeds any lane, so PointAt falls through to the last point.
    /// </summary>
    public Vector3 OutEndPos => _out.PointAt(float.MaxValue);

    private readonly BeltLane _in,
        _out;
    private readonly Queue<ResourceType> _vehicleQueue = new();
    /// <summary>
    /// Types for which SpawnPack found no usable prefab. They are reported once, and
    /// TryPickEmitType passes over them, or they would be chosen again and again.
    /// </summary>
    private readonly HashSet<ResourceType> _withoutModel = [];
    /// <summary>
    /// While _active is false, Frame does nothing, so whatever gives the belt work must set it.
    /// _outDirty asks for one trim of the output lane before the next pack is put on.
    /// </summary>
    private bool _active,
        _outDirty;

    /// <summary>
    /// Each lane needs a reference to this belt, which field initializers can't give.
    /// </summary>
    public MiniFactoryConveyor() => (_in, _out) = (new(this), new(this));

    protected override void Created()
    {
        factory ??= Node.GetInParents<MiniFactoryController>();
        RefreshPaths();
        if (factory is null)
            Log.Warning("[MiniFactoryConveyor] Не найден MiniFactoryController — лента не работает.", this);
        if (!HasInLane)
            Log.Warning("[MiniFactoryConveyor] Входная полоса не задана (inLane, ≥ 2 точек) — класть на ленту нельзя.", this);
        if (!HasOutLane)
            Log.Warning("[MiniFactoryConveyor] Выходная полоса не задана (outLane, ≥ 2 точек) — готовое по ленте не едет.", this);
    }

    protected override void Activated()
    {
        WhileActive.Listen(factory?.OnStateChanged, OnFactoryChanged);
        WhileActive.Listen(factory?.OnVehiclePackIntake, OnVehiclePackIntake);
        WhileActive.Listen(factory?.OnLoaded, RebuildInstant);
        // Catches up on changes that were signalled while the belt was inactive and not listening.
        OnFactoryChanged();
    }

    protected override void Started() => RebuildInstant();

    protected override void Frame()
    {
        if (!_active)
            return;
        var step = beltSpeed * Time.Delta;
        // The single | runs both sides; with || the output lane would stand still while the input
        // lane moves.
        _active = MoveInput(step) | MoveOutput(step);
    }

    public void Wake() => _active = true;

    public PlayerCarry? ResolvePlayerCarry() => Factory?.ResolvePlayerCarry();

    /// <summary>
    /// The factory's answer on cargo and stock comes before the belt's own, so BeltBusy means that
    /// the pack would be accepted and only lacks a free start.
    /// </summary>
    public InputState EvaluateInput(PlayerCarry? carry, out ResourceType type)
    {
        type = ResourceType.Metal;
        if (Factory is null || !HasInLane)
            return InputState.NotConfigured;
        return Factory.EvaluateIntake(carry, out type, out _) switch
        {
            MiniFactoryController.IntakeState.EmptyHands => InputState.EmptyHands,
            MiniFactoryController.IntakeState.WrongCargo => InputState.WrongCargo,
            MiniFactoryController.IntakeState.Full => InputState.StockFull,
            _ => IsInStartFree ? InputState.Ready : InputState.BeltBusy,
        };
    }

    public bool TryPutFromHands(PlayerCarry? carry)
    {
        // Ready implies a factory, as EvaluateInput gives NotConfigured without one. The units are
        // booked here, before the pack is on the lane.
        if (EvaluateInput(carry, out _) != InputState.Ready || !Factory!.TryIntakePackFromHands(carry, InStartPos, out var pack))
            return false;
        _in.Append(pack);
        return true;
    }

    public bool TryTakeOutputToHands(PlayerCarry? carry)
    {
        if (Factory is null || carry is not { HasCargo: false } || !HasTakeableOutput)
            return false;
        var (pack, type, _) = _out.Items[0];
        // A destroyed pack ends the test before TakeOutputPack, so the stock isn't charged for it.
        // In either case the picture goes, and the lane is marked for a check against the stock.
        if (pack.IsDestroyed || !Factory.TakeOutputPack(type))
        {
            _out.Discard(0);
            OnFactoryChanged();
            return false;
        }
        _out.Items.RemoveAt(0);
        pack.EnsureWorldPickable();
        pack.DetachFromCargo();
        // The stock has already paid for the pack, so if the hands don't take it, it is left half
        // a metre above the end of the lane. That still counts as taken.
        if (!carry.TryPickUpPack(pack))
            pack.Node.Position = OutEndPos + new Vector3(0, 0.5f, 0);
        return true;
    }

    /// <summary>Where the hand point of a lane belongs.</summary>
    public bool TryGetInteractionAnchor(bool atInputStart, out Vector3 anchor)
    {
        // A lane needs at least two children, as for IsConfigured. The anchor takes its height
        // from the belt's node, not from the point.
        var point = (atInputStart ? inLane : outLane) is { Children: [_, ..] } lane
            ? (atInputStart ? lane.Children[0] : lane.Children[^1])
            : null;
        anchor = point is null ? Node.Position : point.Position with { Y = Node.Position.Y + InteractionAnchorHeight };
        return point is not null;
    }

    /// <summary>The finished packs stand at the end at once, without a ride.</summary>
    public void RebuildInstant()
    {
        RefreshPaths();
        // Clearing destroys the packs on the lanes but leaves the factory's units alone.
        _in.Clear();
        _out.Clear();
        _vehicleQueue.Clear();
        // The rounds are counted because a type without a model adds no pack. OutputOnBelt grows
        // with each pack that is added, so on a 5 m lane with 0.9 m spacing they stand at 5, 4.1,
        // 3.2 and so on.
        for (var round = 0; round < OutputCapacity && TryPickEmitType(out var type); round++)
            if (SpawnPack(type, OutEndPos) is { } pack)
                _out.Append(pack, MathF.Max(0, _out.Length - (packSpacing * OutputOnBelt)));
        (_outDirty, _active) = (false, true);
    }

    private void RefreshPaths()
    {
        _in.ReadPath(inLane);
        _out.ReadPath(outLane);
    }

    private void OnFactoryChanged() => (_active, _outDirty) = (true, true);

    private void OnVehiclePackIntake(ResourceType type)
    {
        if (!HasInLane || _vehicleQueue.Count >= maxVehicleVisuals)
            return;
        _vehicleQueue.Enqueue(type);
        Wake();
    }

    private bool MoveInput(float step)
    {
        // Advance comes first, as || would skip it while the queue holds something. A waiting
        // queue keeps the belt awake even if no pack can move.
        var isBusy = _in.Advance(step) || _vehicleQueue.Count > 0;
        // The millimetre absorbs rounding. A pack that arrives is simply destroyed, and the belt
        // stays busy because those behind it may now move up.
        if (InputOnBelt > 0 && _in.Items[0].s >= _in.Length - 0.001f)
        {
            _in.Discard(0);
            isBusy = true;
        }
        // The queue is touched only when the start is free. A type without a model leaves the
        // queue with no picture.
        if (IsInStartFree && _vehicleQueue.TryDequeue(out var type) && SpawnPack(type, InStartPos) is { } picture)
        {
            picture.MarkHaulExpSpent();
            _in.Append(picture);
        }
        return isBusy;
    }

    private bool MoveOutput(float step)
    {
        // Trimmed first, so that the choice of the next pack counts only what the stock still
        // covers.
        if (_outDirty)
            TrimOutputToStock();
        // The single | lets the lane advance even when a pack was put on, and the new pack moves
        // in the same frame.
        return TryEmitOutput() | _out.Advance(step);
    }

    /// <summary>Of each type the foremost packs stay.</summary>
    private void TrimOutputToStock()
    {
        _outDirty = false;
        // From the back, so that a removal doesn't shift the packs still to be checked.
        for (var i = OutputOnBelt - 1; i >= 0; i--)
        {
            var (pack, type, _) = _out.Items[i];
            // Counts the packs of this type up to and including this one. With three shown and two
            // in stock, the last counts 3 and goes, the next counts 2 and stays. Without a factory
            // the limit is 0 and the lane empties.
            if (pack.IsDestroyed || _out.CountOnBelt(type, among: i + 1) > (Factory?.PacksAvailable(type) ?? 0))
                _out.Discard(i);
        }
    }

    private bool TryEmitOutput()
    {
        if (OutputOnBelt >= OutputCapacity || !_out.IsStartFree || !TryPickEmitType(out var type))
            return false;
        if (SpawnPack(type, _out.PointAt(0)) is { } pack)
            _out.Append(pack);
        // True even if no pack was made: the type is now in _withoutModel, and the next frame can
        // try another product.
        return true;
    }

    /// <summary>The products take turns: the one with the fewest packs on the lane is next.</summary>
    private bool TryPickEmitType(out ResourceType type)
    {
        (type, var fewest) = (ResourceType.Metal, int.MaxValue);
        // Without a factory the comparison with null is false and the loop doesn't run.
        for (var i = 0; HasOutLane && i < Factory?.Products.Count; i++)
        {
            var product = Factory.Products[i];
            var shown = _out.CountOnBelt(product);
            // Only products with more packs in stock than on the lane qualify. On a tie the
            // earlier in Products wins: with 2, 1 and 1 shown, the second is next.
            if (shown < fewest && shown < Factory.PacksAvailable(product) && !_withoutModel.Contains(product))
                (type, fewest) = (product, shown);
        }
        return fewest < int.MaxValue;
    }

    private CargoPack? SpawnPack(ResourceType type, Vector3 position)
    {
        var template = CargoPackCatalog.Instance.GetPrefab(type);
        if (template?.Get<CargoPack>() is not null)
            return template.Copy(position: position, rotation: Quaternion.Identity).Get<CargoPack>();
        // Add is false for a type already noted, so the log gets one message for each type.
        if (!_withoutModel.Add(type))
            return null;
        if (template is null)
            Log.Warning(
                $"[MiniFactoryConveyor] В CargoPackCatalog нет префаба пака {type} — по ленте не едет (склад его учитывает).",
                this
            );
        else
            Log.Error($"[MiniFactoryConveyor] Префаб '{template.Name}' без CargoPack — пак {type} не создан.", this);
        return null;
    }
}
