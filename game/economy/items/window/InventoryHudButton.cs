namespace Quarnby;

/// <summary>The HUD's button for the bag, with the number of slots that hold something.</summary>
public sealed class InventoryHudButton : Widget
{
    private const float RedrawSeconds = 2;

    public Button button = null!;
    public Node badgeRoot = null!;
    public Label badgeText = null!;

    private bool _subscribed;

    protected override void Prepare() => Listen(button.Clicked, Press);

    protected override void Activated() => Run(RedrawNowAndThen());

    protected override void Started() => Redraw();

    protected override void Deactivated() => _subscribed = false;

    /// <summary>Before a tree or rock it leads to the tool that the plate shows.</summary>
    private static void Press()
    {
        GameSfx.Play2D("ui_click", 0.8f);
        if (PlayerInventoryPanelUI.Instance is not { } panel)
            Log.Warning("[InventoryHudButton] PlayerInventoryPanelUI не найдена в сцене");
        else if (!panel.IsOpen && ToolHudIndicatorUI.KindOnShow is { } kind)
            panel.OpenTools(kind);
        else
            panel.Toggle();
    }

    /// <summary>Bag and window may come later than the button.</summary>
    private IEnumerator<Wait> RedrawNowAndThen()
    {
        while (true)
        {
            Redraw();
            yield return Wait.RealSeconds(RedrawSeconds);
        }
    }

    private void Redraw()
    {
        var bag = PlayerInventory.Instance;
        if (!_subscribed)
            WhileActive.Listen(bag?.OnInventoryChanged, Redraw);
        _subscribed = bag is not null;
        button.Node.IsActive = bag is not null && PlayerInventoryPanelUI.Instance is not null;
        var used = bag?.UsedSlotCount ?? 0;
        badgeRoot.IsActive = used > 0;
        if (used > 0)
            badgeText.Text = used > 99 ? "99+" : $"{used}";
    }
}
