namespace Quarnby.Engine;

/// <summary>Turns the pointers of a frame into what happens to elements: press, tap, drag, hover, scroll.</summary>
internal static class Touches
{
    private const float DragInches = 0.06f;
    private const float DragUnits = 8;

    private static readonly List<PointerEvent> Known = [];
    private static readonly List<Node> Hovered = [];
    private static readonly List<Node> StillHovered = [];

    /// <summary>How far a press may wander and still be a tap, in pixels.</summary>
    private static float DragThreshold => Screen.Dpi > 0 ? Screen.Dpi * DragInches : DragUnits * Interface.PixelsPerUnit;

    public static void Update()
    {
        var pointers = Input.Pointers;
        for (var i = 0; i < pointers.Count; i++)
            Follow(pointers[i]);
        Navigation.Update();
    }

    /// <summary>How far from each other two presses of a finger may be that were meant for one place, in pixels.</summary>
    internal static float SamePlace => 3 * DragThreshold;

    private static PointerEvent EventOf(int id)
    {
        foreach (var known in Known)
            if (known.Id == id)
                return known;
        var added = new PointerEvent { Id = id };
        Known.Add(added);
        return added;
    }

    private static void Follow(in Pointer pointer)
    {
        var e = EventOf(pointer.Id);
        var isMouse = pointer.Id == Pointer.Mouse;
        e.Delta = pointer.Position - e.Position;
        e.Position = pointer.Position;
        e.Over = Under(pointer)?.Node;
        if (isMouse)
            Hover(e);
        if (!pointer.WasPressed && (e.PressedNode is not null || e.DraggedNode is not null))
            Drag(e);
        if (pointer.WasReleased)
            Release(e, isLost: pointer.IsLost);
        // Also in the frame of its release, on something else.
        if (pointer.WasPressed)
            Press(e);
        if (isMouse)
            FollowOtherButtons(e);
        if (!isMouse && !pointer.IsDown)
            Known.Remove(e);
    }

    private static Graphic? Under(in Pointer pointer)
    {
        if (pointer.Id == Pointer.Mouse)
            return Input.IsCursorShown ? Interface.At(pointer.Position) : null;
        return pointer.WasPressed || pointer.WasReleased ? Interface.AtFinger(pointer.Position) : Interface.At(pointer.Position);
    }

    private static void FollowOtherButtons(PointerEvent e)
    {
        var wheel = Input.Axis(InputAxis.Wheel);
        if (wheel != 0)
        {
            e.Scroll = wheel;
            Tell<IHearsScroll>(ListenerAt<IHearsScroll>(e.Over), e, static (s, e) => s.Scrolled(e));
        }
        for (var key = Key.MouseRight; key <= Key.MouseMiddle; key++)
        {
            if (!Input.WasPressed(key))
                continue;
            e.Button = key - Key.MouseLeft;
            Tell<IHearsTap>(ListenerAt<IHearsTap>(e.Over), e, static (t, e) => t.Tapped(e));
            e.Button = 0;
        }
    }

    private static void Press(PointerEvent e)
    {
        e.PressPosition = e.Position;
        e.PressedNode = e.Over;
        e.IsDragging = false;
        e.DraggedNode = null;
        var pressed = ListenerAt<IHearsPress>(e.Over);
        // A click on what does nothing leaves Enter where it was.
        var control = pressed?.Get<Control>() is { IsUsable: true } usable ? usable : null;
        if (e.Id != Pointer.Mouse || control is not null)
            (Interface.Selected, Interface.Pointed) = (null, control);
        Tell<IHearsPress>(pressed, e, static (p, e) => p.Pressed(e));
    }

    private static void Drag(PointerEvent e)
    {
        if (!e.IsDragging)
        {
            var dragged = ListenerAt<IHearsDrag>(e.PressedNode);
            var threshold = dragged?.Get<IHearsDrag>() is { WaitsForThreshold: false } ? float.Epsilon : DragThreshold;
            if (Vector2.Distance(e.Position, e.PressPosition) < threshold)
                return;
            (e.IsDragging, e.DraggedNode) = (true, dragged);
            Tell<IHearsDrag>(e.DraggedNode, e, static (d, e) => d.DragBegan(e));
        }
        if (e.Delta != default)
            Tell<IHearsDrag>(e.DraggedNode, e, static (d, e) => d.Dragged(e));
    }

    private static void Release(PointerEvent e, bool isLost)
    {
        Tell<IHearsPress>(ListenerAt<IHearsPress>(e.PressedNode), e, static (p, e) => p.Released(e));
        var tapped = ListenerAt<IHearsTap>(e.PressedNode);
        if (e.DraggedNode is not null)
            Tell<IHearsDrag>(e.DraggedNode, e, static (d, e) => d.DragEnded(e));
        // Where nothing can be dragged, a finger that wanders a little within the element still taps.
        else if (
            tapped is not null
            && !isLost
            && ListenerAt<IHearsTap>(e.Over) == tapped
            && !DoublePress.Misses(tapped, Key.MouseLeft, e.PressPosition)
        )
            Tell<IHearsTap>(tapped, e, static (t, e) => t.Tapped(e));
        e.PressedNode = null;
        e.DraggedNode = null;
        e.IsDragging = false;
    }

    private static void Hover(PointerEvent e)
    {
        StillHovered.Clear();
        for (var node = ListenerAt<IHearsHover>(e.Over); node is not null; node = ListenerAt<IHearsHover>(node.Parent))
            StillHovered.Add(node);
        for (var i = Hovered.Count - 1; i >= 0; i--)
        {
            var left = Hovered[i];
            if (StillHovered.Contains(left))
                continue;
            Hovered.RemoveAt(i);
            Tell<IHearsHover>(left, e, static (h, e) => h.HoverEnded(e));
        }
        foreach (var node in StillHovered)
        {
            if (Hovered.Contains(node))
                continue;
            Hovered.Add(node);
            Tell<IHearsHover>(node, e, static (h, e) => h.HoverBegan(e));
        }
    }

    /// <summary>The nearest node upward with such a listener.</summary>
    private static Node? ListenerAt<T>(Node? node)
        where T : class
    {
        for (; node is not null; node = node.Parent)
            if (node.Get<T>() is not null)
                return node;
        return null;
    }

    private static void Tell<T>(Node? node, PointerEvent e, Action<T, PointerEvent> call)
        where T : class
    {
        if (node.Live is not { } living)
            return;
        foreach (var component in living.Components)
        {
            if (component is not T listener || component.IsDestroyed)
                continue;
            try
            {
                call(listener, e);
            }
            catch (Exception failure)
            {
                Log.Exception(failure, component);
            }
        }
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Known.Clear();
        Hovered.Clear();
    }
}
