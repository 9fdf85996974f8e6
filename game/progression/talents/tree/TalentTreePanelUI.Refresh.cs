namespace Quarnby;

// What the window shows around the tree.
public sealed partial class TalentTreePanelUI
{
    public static readonly Color VipButtonColor = new(0.86f, 0.6f, 0.12f, 1);
    public static readonly Color VipTextColor = new(0.72f, 0.47f, 0.02f, 1);
    public static readonly Color VipWarnColor = new(0.76f, 0.2f, 0.18f, 1);

    public Label levelText = null!,
        moneyText = null!,
        gemsText = null!,
        pointsText = null!,
        freeText = null!,
        confirmLabel = null!;

    /// <summary>While nothing is staged it tells of VIP, and is then a button.</summary>
    public Label pendingText = null!;
    public Button vipLineButton = null!;
    public Color confirmTint = new(0.62f, 0.82f, 0.41f, 1);
    public Color confirmBlockedTint = new(0.86f, 0.86f, 0.86f, 1);

    private string? _vipLineSource;
    private Color _pendingTextColor;

    public static string PlayerLevelLine => Loc.GetOr("talent_tree_me_title", "Уровень игрока {0}", PlayerLevelSystem.Instance?.Level ?? 1);

    private void RefreshAll()
    {
        if (!IsOpen || TalentManager.Instance is not { } talents || ProfessionManager.Instance is not { } professions)
            return;
        if (_textsStale)
            treeView.RebindTexts(HandleNodeClicked);
        (_dirty, _textsStale) = (false, false);
        RefreshHeader();
        RefreshPoints(talents);
        RefreshPendingLine(talents);
        purchases.Refresh();
        researchButton.Show(ResearchLabPanelUI.Instance is not null);
        treeView.Refresh(talents, professions, Staged);
        detail.Show(_selected);
    }

    private void RefreshHeader()
    {
        var wallet = PlayerWallet.Instance;
        levelText.Text = PlayerLevelLine;
        moneyText.Text = wallet is null ? "" : ResearchInfo.Money(wallet.Money);
        gemsText.Text = wallet?.Gems.ToString("N0") ?? "";
    }

    private void RefreshPoints(TalentManager talents)
    {
        var staged = Staged.TotalPending;
        pointsText.Text = PointsLine(talents, staged + talents.GetTotalSpent());
        freeText.Text = Loc.GetOr("talent_free_fmt", "Свободно всего: {0}", Staged.FreeTotal());
        confirmButton.IsInteractable = resetButton.IsInteractable = staged > 0;
        confirmButton.BaseColor = staged > 0 ? confirmTint : confirmBlockedTint;
        confirmLabel.Text =
            staged > 0 ? Loc.GetOr("talent_confirm_n", "Подтвердить (+{0})", staged) : Loc.GetOr("talent_confirm", "Подтвердить");
    }

    private void RefreshPendingLine(TalentManager talents)
    {
        _vipLineSource = null;
        if (Staged.TotalPending is > 0 and var staged)
            pendingText.Show(Loc.GetOr("talent_pending_fmt", "К подтверждению: +{0}", staged), _pendingTextColor);
        else
            pendingText.Show(VipLineText(talents, out _vipLineSource) ?? "", talents.IsEffectScaled ? VipWarnColor : VipTextColor);
        vipLineButton.IsEnabled = pendingText.CatchesTaps = _vipLineSource is not null;
    }

    private void OnVipLineClicked()
    {
        if (_vipLineSource is null)
            return;
        GameSfx.Play2D("ui_click");
        VipManager.OpenPanel(_vipLineSource);
    }
}
