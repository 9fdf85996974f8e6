namespace Quarnby;

/// <summary>Stands at the left of the HUD as long as income waits to be taken.</summary>
public sealed class OfflineIncomeHudChipUI : Component
{
    private const int DockOrder = -120;

    public Rectangle? chip;
    public Label? moneyText;
    public Button? button;
    public OfflineIncomePanelUI? panel;

    private int _shownMoney;

    protected override void Created()
    {
        chip?.Node.IsActive = false;
        Listen(button?.Clicked, OpenReport);
    }

    protected override void Started()
    {
        panel ??= Scenes.Find<OfflineIncomePanelUI>(evenInactive: true);
        HudLeftDock.Instance?.Attach(chip, DockOrder);
    }

    protected override void Frame()
    {
        var money = CasinoHudMode.IsApplied ? 0 : OfflineIncomeManager.Instance?.PendingMoney ?? 0;
        if (money == _shownMoney)
            return;
        _shownMoney = money;
        chip.Live?.Node.IsActive = money > 0;
        moneyText.Live?.Text = $"+${money}";
    }

    protected override void Destroyed() => HudLeftDock.Instance?.Detach(chip);

    private void OpenReport() => panel.Live?.Open();
}
