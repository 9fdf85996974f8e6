namespace Quarnby;

/// <summary>Buttons of which one is chosen: by a click, by 1 to 9, or with the shoulders. Hidden tabs don't count.</summary>
public sealed class TabBar : Widget
{
    public List<Button> tabs = [];

    /// <summary>One for each tab, shown while that is chosen; none where the panel fills one page anew.</summary>
    public List<Node> pages = [];
    public Color onColor = Theme.Accent,
        offColor = Theme.Neutral;

    /// <summary>Name the shoulders, on the first and the last tab.</summary>
    public Node? backCap,
        onCap;

    private readonly HashSet<Button> _joined = [];

    /// <summary>The player chose a tab, perhaps the same again.</summary>
    public Signal<int> Chosen { get; } = new();

    public int Selected { get; private set; }

    public static bool Holds(Control control) => control.Node.GetInParents<TabBar>() is { } bar && bar.tabs.Contains(control);

    public static bool HasChosen(Control control) =>
        control.Node.GetInParents<TabBar>() is { } bar && bar.tabs.ElementAtOrDefault(bar.Selected) == control;

    protected override void Prepare()
    {
        foreach (var tab in tabs)
            Join(tab);
        Select(Selected);
    }

    protected override void Frame()
    {
        ShowCaps();
        if (!Modal.LetsKeysReach(Node))
            return;
        if (WindowKeys.TakeNumber() is { } place)
            PressShown(place);
        else if (Input.Take(Key.GamepadLeftShoulder))
            PressNeighbour(-1);
        else if (Input.Take(Key.GamepadRightShoulder))
            PressNeighbour(1);
    }

    /// <summary>For tabs that are made while the game runs.</summary>
    public void AddTab(Button tab)
    {
        tabs.Add(tab);
        Join(tab);
        Select(Selected);
    }

    /// <summary>Puts a tab and its page at another place; the place that was chosen stays so.</summary>
    public void Move(int from, int to)
    {
        var (tab, page) = (tabs[from], pages[from]);
        tabs.RemoveAt(from);
        pages.RemoveAt(from);
        tabs.Insert(to, tab);
        pages.Insert(to, page);
        tab.Node.SiblingIndex = to;
        Select(Selected);
    }

    /// <summary>Without telling anybody.</summary>
    public void Select(int index)
    {
        Selected = index;
        for (var i = 0; i < tabs.Count; i++)
            tabs[i].BaseColor = i == index ? onColor : offColor;
        for (var i = 0; i < pages.Count; i++)
            pages[i].IsActive = i == index;
    }

    private void ShowCaps()
    {
        if (backCap is null || onCap is null)
            return;
        var (first, last) = (tabs.Find(static tab => tab.Node.IsActive), tabs.FindLast(static tab => tab.Node.IsActive));
        backCap.IsActive = onCap.IsActive = first != last;
        if (!backCap.IsActive)
            return;
        PutOn(backCap, first!);
        PutOn(onCap, last!);

        static void PutOn(Node cap, Button tab)
        {
            if (cap.Parent != tab.Node)
                cap.SetParent(tab.Node, keepPlace: false);
        }
    }

    private void Join(Button tab)
    {
        if (!_joined.Add(tab))
            return;
        Listen(
            tab.Clicked,
            () =>
            {
                Select(tabs.IndexOf(tab));
                Chosen.Raise(Selected);
            }
        );
    }

    private void PressShown(int place) => tabs.Where(static tab => tab.Node.IsActive).ElementAtOrDefault(place)?.Click();

    private void PressNeighbour(int direction)
    {
        for (var step = 1; step < tabs.Count; step++)
        {
            var tab = tabs[(Selected + (direction * step) + tabs.Count) % tabs.Count];
            if (!tab.IsUsable)
                continue;
            tab.Click();
            // A press must not lead back to the tab that was left.
            if (Interface.Selected is { } selected && tabs.Contains(selected))
                Interface.Selected = tab;
            return;
        }
    }
}
