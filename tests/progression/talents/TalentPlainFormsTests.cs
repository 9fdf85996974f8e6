/*
 * Covers the plain forms of the talent window and the experience pill. Each test destroys the live
 * object, lets the game run a moment, and then causes the window or pill to be shown again, which
 * has to work without the usual layout. The buttons and texts of that plain form are then used as
 * a player would.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TalentPlainFormsTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public void Dispose() => _stage.Dispose();

    private void Tap(string button)
    {
        _stage.Tap(button);
        _stage.Run(0.5);
    }

    [Fact]
    public void Without_both_layouts_a_plain_list_spends_points_and_keeps_staged_ones_over_a_retraining()
    {
        var talents = TalentManager.Instance!;
        ProfessionManager.Instance!.DebugSetLevel(ProfessionType.Mine, 3);
        TalentTreePanelUI.Instance!.Node.Destroy();
        TalentPanelUI.Instance!.Node.Destroy();
        _stage.Run(0.1);
        TalentTreePanelUI.Open();
        _stage.Run(0.5);
        foreach (var button in (string[])["Plus", "Plus", "Confirm"])
            Tap(button);
        Assert.Equal(2, talents.GetSpent(ProfessionType.Mine));

        // Plus stages a third point, and the retraining, pressed twice, gives back the two spent
        // ones while the staged one stays. Confirm therefore leaves 1 spent, not 3.
        foreach (var button in (string[])["Plus", "RespecMoney", "RespecMoney", "Confirm", "Set"])
            Tap(button);
        Assert.Equal(1, talents.GetSpent(ProfessionType.Mine));
        Tap(HardCurrencyConfirmUI.Instance!.cancelButton.Node.Name);
        _stage.Press(Key.Escape);
        Assert.Null(Modal.Topmost);
    }

    [Fact]
    public void Without_its_layout_a_plain_pill_shows_the_gain()
    {
        // The usual pill has no accent, so the coloured accent read at the end shows that the
        // plain one was built.
        Assert.Null(ProfessionExpHudUI.Instance!.accent);
        ProfessionExpHudUI.Instance.Node.Destroy();
        _stage.Run(0.1);
        var gained = ProfessionManager.Instance!.AddExp(ProfessionType.Wood, 13, workExp: false);
        _stage.Run(0.5);
        Assert.True(_stage.Sees($"+{gained}"));
        Assert.Equal(ProfessionUtil.ColorOf(ProfessionType.Wood), ProfessionExpHudUI.Instance!.accent!.Color);
    }
}
