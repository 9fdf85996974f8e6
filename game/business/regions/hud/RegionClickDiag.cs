/*
 * Writes one report when its component starts and then a line for each pointer event that reaches
 * its node. The report lists what can decide whether a tap arrives: the canvas above, the button,
 * the image and the alpha groups up the tree. Compare it with the later lines: a press without a
 * click, or no line at all, shows how far the pointer got.
 */
namespace Quarnby;

/// <summary>Logs why taps do or don't arrive at the button beside it.</summary>
[Unplaced("A developer puts it on a button that doesn't react.")]
public sealed class RegionClickDiag : Component, IHearsHover, IHearsPress, IHearsTap
{
    /// <summary>
    /// Join runs the whole iterator first, so the error or warning that Dump logs by itself appears
    /// before the report.
    /// </summary>
    protected override void Started() => Log.Info(string.Join('\n', Dump()), this);

    public void HoverBegan(PointerEvent pointer) => Say($"enter at {pointer.Position}");

    public void HoverEnded(PointerEvent pointer) => Say("exit");

    public void Pressed(PointerEvent pointer) => Say($"down at {pointer.Position} on {pointer.Over?.Name ?? "?"}");

    public void Released(PointerEvent pointer) => Say("up");

    public void Tapped(PointerEvent pointer) =>
        Say("click: the tap reaches this node. If the button still doesn't react, look at IsInteractable and at who listens to it.");

    private IEnumerable<string> Dump()
    {
        yield return "════════ [RegionClickDiag] STARTUP DUMP ════════";
        yield return $"Node: {Interface.PathOf(Node)}, active={Node.IsActiveInTree}";
        // Without an open modal the report says that keys go to the game.
        yield return $"Keys go to: {Modal.Topmost?.Node.Name ?? "the game"}";
        if (Node.GetInParents<Canvas>() is { } canvas)
            yield return $"Canvas: {canvas.Node.Name}, order={canvas.Order}, inWorld={canvas.IsInWorld}";
        else
            Log.Error("[RegionClickDiag] There is no canvas above: taps will not work.", this);
        // A missing button is only a warning, because this component hears the pointer itself.
        if (Get<Button>() is { } button)
            yield return $"Button: interactable={button.IsInteractable}, usable={button.IsUsable}, target={button.Target}";
        else
            Log.Warning("[RegionClickDiag] There is no button; taps still arrive through the pointer handlers.", this);
        if (Get<Image>() is { } image)
            yield return $"Image: catchesTaps={image.CatchesTaps}, alpha={image.Color.A}, sprite={image.Sprite}";
        var index = 0;
        // Climbs from this node to the root, itself included, so group 0 is the nearest one.
        for (var node = Node; node is not null; node = node.Parent)
            if (node.Get<AlphaGroup>() is { } group)
                yield return $"Group {index++}: {Describe(group)}";
        yield return new string('═', 48);
    }

    /// <summary>
    /// One switch that is off is enough for the blocking mark; alpha is printed but doesn't decide
    /// it.
    /// </summary>
    private static string Describe(AlphaGroup group) =>
        $"{group.Node.Name}, alpha={group.Alpha}, catchesTaps={group.CatchesTaps}, interactable={group.IsInteractable} "
        + (group is { CatchesTaps: true, IsInteractable: true } ? "OK" : "⚠ BLOCKS INPUT");

    private void Say(string text) => Log.Info($"[RegionClickDiag] {text}", this);
}
