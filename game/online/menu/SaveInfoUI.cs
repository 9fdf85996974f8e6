/*
 * Shows one of three views: the save's figures, the no-save view or the damaged-save warning. Show
 * picks the view from its arguments, while the crown follows VipManager separately.
 */
namespace Quarnby;

/// <summary>The saved game at a glance. Before the first one the game's name stands there, and for a damaged one a warning.</summary>
public sealed class SaveInfoUI : Widget
{
    public Node saveInfoRoot = null!;
    public Node noSave = null!;
    public Node unreadableSave = null!;
    public Label savePlayerName = null!;
    public Node vipCrown = null!;
    public Label saveLevelBadge = null!;
    public Label saveLevel = null!;
    public Label saveDays = null!;
    public Label saveMoney = null!;
    public Label saveGems = null!;
    public Label saveOrders = null!;

    protected override void Activated()
    {
        WhileActive.Listen(VipManager.OnVipChanged, ShowCrown);
        // A change that came while the widget was inactive wasn't heard, so the crown is also set
        // on each activation.
        ShowCrown();
    }

    public void Show(SlotMetaEntry? save, bool isUnreadable)
    {
        // The caller passes isUnreadable as true only without a save, which keeps the views from
        // overlapping.
        saveInfoRoot.IsActive = save is not null;
        noSave.IsActive = save is null && !isUnreadable;
        unreadableSave.IsActive = isUnreadable;
        // The old figures stay in their labels, but their root is hidden.
        if (save is null)
            return;
        savePlayerName.Text = save.playerName is { Length: > 0 } name ? name : CharacterSelectBootstrap.DefaultPlayerName;
        saveLevelBadge.Text = $"{save.playerLevel}";
        saveLevel.Text = Loc.Get("char_level_n", save.playerLevel);
        // Counted from one: 0 days played shows as day 1.
        saveDays.Text = Loc.Get("char_day_n", save.gameDaysPlayed + 1);
        saveMoney.Text = Dollars.Of(save.money);
        saveGems.Text = $"{save.gems:N0}";
        saveOrders.Text = $"{save.orders:N0}";
    }

    private void ShowCrown() => vipCrown.IsActive = VipPerks.ShowBadge;
}
