namespace Quarnby.Tests;

// What the player's hands can get to.
internal sealed partial class WindowVisit
{
    private const int MostSteps = 2000;

    private readonly HashSet<Control> _reached = [];
    private readonly HashSet<ScrollView> _seenToTheEnd = [];

    private IEnumerable<Control> Unreached => All<Control>().Where(c => c.IsUsable && !_reached.Contains(c));

    /// <summary>With a gamepad in hand something is selected, wherever there is something to press.</summary>
    private void FindSelection(Modal window)
    {
        // The sample may have opened it by mouse. This takes up the stick, but is too little for a step.
        stage.Hold(InputAxis.GamepadLeftX, 0.5f, 0.3f);
        if (
            !window.KeepsArrows
            && Interface.Selected?.Node.IsBelow(window.Node) != true
            && (window.Get<WindowFrame>()!.body?.Node ?? window.Node).GetAllInChildren<Control>().Find(IsTappable) is { } free
        )
            Faults.Add($"a gamepad finds nothing selected, though {PathOf(free)} could be");
    }

    private void PointAtAll()
    {
        NoteTappable();
        foreach (var list in All<ScrollView>())
        {
            if (list.Range == Vector2.Zero && !sample.ListsFit)
                Faults.Add(
                    $"{PathOf(list)} is too short to scroll: fill it in a WindowSample<{sample.PanelType.Name}>, or say ListsFit there"
                );
            Input.FeedMouse(ViewOf(list).Centre, default);
            ScrollToEnd(list, () => stage.Wheel(-1));
        }
        Report(Unreached, static control => Interface.WhyNotTappable(control.Node.Rect) ?? "it is never in sight");
    }

    /// <summary>Tries each arrow from each control that was reached, until none is left.</summary>
    private void SelectAll()
    {
        // These have keys of their own.
        _reached.UnionWith(All<TabBar>().SelectMany(static bar => bar.tabs).Append(_window.CloseButton).OfType<Control>());
        Interface.Selected = null;
        Press(hands.Down);
        var known = new HashSet<Control?> { null, Interface.Selected };
        var open = new Stack<(Control From, Key Arrow)>(WaysFrom(Interface.Selected));
        while (Unreached.Any() && open.TryPop(out var way))
        {
            Interface.Selected = way.From;
            Press(way.Arrow);
            if (known.Add(Interface.Selected))
                WaysFrom(Interface.Selected).ForEach(open.Push);
        }
        foreach (var list in All<ScrollView>())
        {
            // Rows that are used again lead somewhere else each time, so such a list is gone through from its top.
            if (list.Get<VirtualListUI>() is { } recycling)
            {
                recycling.ScrollToIndex(0);
                _seenToTheEnd.Remove(list);
            }
            Interface.Selected = list.Node.GetAllInChildren<Control>().FindLast(_reached.Contains);
            var onward = list.IsVertical ? hands.Down : hands.Right;
            ScrollToEnd(list, () => Press(onward));
            // From its end the next step leads out of it.
            Press(onward);
        }
        Report(Unreached, static _ => "no arrow leads to it");
        Interface.Selected = null;
    }

    /// <summary>Left and right would move a slider.</summary>
    private List<(Control, Key)> WaysFrom(Control? control) =>
        control switch
        {
            null => [],
            Slider => [(control, hands.Up), (control, hands.Down)],
            _ => [(control, hands.Up), (control, hands.Left), (control, hands.Down), (control, hands.Right)],
        };

    private void Press(Key arrow)
    {
        Input.FeedKey(arrow, down: true);
        stage.RunFrames(1);
        Input.FeedKey(arrow, down: false);
        stage.RunFrames(1);
        if (Interface.Selected is { } selected && IsTappable(selected))
            _reached.Add(selected);
        NoteEnds();
    }

    private void ScrollToEnd(ScrollView list, Action step)
    {
        NoteEnds();
        for (int steps = 0, idle = 0; steps < MostSteps && idle < 3 && (hands == Hands.Mouse || !_seenToTheEnd.Contains(list)); steps++)
        {
            var before = (list.Offset, Interface.Selected);
            step();
            idle = (list.Offset, Interface.Selected) == before ? idle + 1 : 0;
            if (hands == Hands.Mouse)
                NoteTappable();
            NoteEnds();
        }
        if (!_seenToTheEnd.Contains(list))
            Faults.Add($"the last row of {PathOf(list)} can't be reached by {hands.Name}");
    }

    private void Rewind()
    {
        _reached.Clear();
        _seenToTheEnd.Clear();
        foreach (var list in All<ScrollView>())
            list.Offset = Vector2.Zero;
    }

    private void NoteTappable() => _reached.UnionWith([.. Unreached.Where(IsTappable)]);

    private void NoteEnds() => _seenToTheEnd.UnionWith(All<ScrollView>().Where(ShowsLastRow));

    private void Report(IEnumerable<Control> missed, Func<Control, string> why) =>
        Faults.AddRange(missed.Select(control => $"{PathOf(control)} can't be reached by {hands.Name}: {why(control)}"));

    private static bool IsTappable(Control control) => Interface.WhyNotTappable(control.Node.Rect) is null;

    private static Area ViewOf(ScrollView list) => (list.Content?.Parent ?? list.Node.Rect).ScreenArea;

    private static bool ShowsLastRow(ScrollView list)
    {
        if (list.Get<VirtualListUI>() is { } recycling)
            return list.Offset.Y >= list.Range.Y - recycling.rowHeight / 2;
        List<Node> rows = [.. list.Content!.Node.Children];
        if (rows.FindLast(static row => row.IsActive)?.Rect.ScreenArea is not { } last || list.Range == Vector2.Zero)
            return true;
        return list.IsVertical ? last.Min.Y >= ViewOf(list).Min.Y - Leeway : last.Max.X <= ViewOf(list).Max.X + Leeway;
    }
}
