/*
 * Drives the passport panel in a staged new game: the constructor taps the button that opens it,
 * so each test starts with the window open, and Dispose tears the stage down. The tests change the
 * game's managers or tap something in the panel, then read its texts or look at which windows are
 * open. Card and Panel look their objects up at each use, so nothing is held between steps.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PassportTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PassportPanelUI Panel => PassportPanelUI.Instance!;

    public PassportTests() => _stage.Tap("PassportButton");

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void It_follows_money_company_league_and_counters_while_it_is_open()
    {
        Assert.Equal(("No company yet", false), (Panel.companyNameText.Text, Panel.leagueBonusText.Node.IsActive));
        // A counter still at zero hides its card, which is why Card has to search inactive nodes
        // too.
        Assert.False(Card("casino_chips_won").Node.IsActive);

        Assert.True(CompanyManager.Instance!.RegisterCompany("Prairie Oil", 0));
        PlayerWallet.Instance!.SetMoney(12_400_000);
        PlayerLifetimeStats.Instance!.Add(WorldStatKind.CasinoChipsWon, 40);
        // Nothing tells the panel to refresh; it has to pick the changes up by itself within these
        // five seconds.
        _stage.Run(5.1);
        Assert.Equal(("Prairie Oil", "+5% on the price of oil"), (Panel.companyNameText.Text, Panel.leagueBonusText.Text));
        Assert.Equal(("$12,400,000", "40 chips"), (Card("money").valueText.Text, Card("casino_chips_won").valueText.Text));
        Assert.Equal(PassportStats.Dollars(LeaderboardManager.Instance!.PlayerNetWorth), Card("net_worth").valueText.Text);
    }

    [Fact]
    public void Every_card_has_a_picture_a_label_and_a_value()
    {
        var ids = new List<string>();
        PassportStats.CollectIds(ids);
        Assert.NotEmpty(ids);
        Assert.All(ids, static id => Assert.NotNull(Card(id).iconImage.Sprite));
        Assert.DoesNotContain(
            ids,
            static id => PassportStats.GetLabel(id).Contains('_') || PassportStats.GetValue(id) == PassportStats.Nothing
        );
    }

    [Theory]
    [InlineData("Card_gems", typeof(GemShopPanelUI))]
    [InlineData("Card_net_worth", typeof(LeaderboardPanelUI))]
    [InlineData("Row_wood", typeof(TalentTreePanelUI))]
    [InlineData("PassportTalents", typeof(TalentTreePanelUI))]
    public void What_is_tapped_opens_its_window_in_the_passport_s_place(string name, Type window)
    {
        _stage.Run(0.3);
        _stage.Tap(name);
        _stage.Run(0.3);
        // Single also fails if the passport stays open beside the new window.
        Assert.IsType(window, Assert.Single(Scenes.FindAll<WindowPanel>(), static panel => panel.IsOpen));
    }

    [Fact]
    public void A_locked_app_leaves_it_open()
    {
        // An empty save locks the app, and the next assertion proves that premise before the
        // click.
        SystemUnlockManager.Instance!.LoadFromSave(new());
        Assert.False(SystemUnlockManager.Instance.IsUnlocked(SystemUnlockManager.Management));
        Card("staff").button.Click();
        Assert.True(Panel.IsOpen);
    }

    /// <summary>
    /// Single throws on a missing or a doubled id, so a wrong id fails at once.
    /// </summary>
    private static PassportStatCardUI Card(string id) =>
        Panel.Node.GetAllInChildren<PassportStatCardUI>(evenInactive: true).Single(card => card.Id == id);
}
