using Quarnby.Staging;
using static Quarnby.Tests.StorePlay;

namespace Quarnby.Tests;

/// <summary>The money that stands in for the customer's own.</summary>
public sealed class PurseTests
{
    private const string Vip = "vip_monthly",
        Lasting = "skin_sheikh";

    [Fact]
    public void Mondays_that_a_server_has_confirmed_fill_it_and_nothing_else_does()
    {
        using var stage = InGame();
        var monday = new DateTime(2027, 3, 1);
        Order(stage, Tractor);
        Assert.Equal(0.01m, Practice.CountPurse());

        stage.Kill(away: TimeSpan.FromDays(300));
        SaveManager.Instance!.DeleteSlot(SaveManager.MainSlotId);
        Assert.Equal(0.01m, Practice.CountPurse());

        foreach (var (now, money) in new[] { (1.5, 0.01m), (6.9, 0.01m), (7.1, 5.01m), (13, 5.01m), (0, 5.01m), (21, 15.01m), (700, 30) })
        {
            stage.Restart();
            TellDate(stage, monday.AddDays(now));
            Assert.Equal(money, Practice.CountPurse());
        }
    }

    [Fact]
    public void A_clock_that_ran_a_year_ahead_keeps_money_away_for_one_monday()
    {
        using var stage = InGame();
        var monday = new DateTime(2027, 3, 1);
        TellDate(stage, monday);
        TellDate(stage, monday.AddYears(1));
        Order(stage, Tractor);
        foreach (var (weeks, money, next) in new[] { (0, 20.01m, 2), (1, 20.01m, 2), (2, 25.01m, 3) })
        {
            stage.Restart();
            TellDate(stage, monday.AddDays(7 * weeks));
            Assert.Equal((money, monday.AddDays(7 * next)), (Practice.CountPurse(), Practice.NextMoneyOn));
        }
    }

    [Fact]
    public void What_is_too_dear_is_refused_on_the_sheet_with_the_day_of_the_next_money()
    {
        using var stage = InGame();
        var (heard, sheet) = (Hear(), PracticeSheetUI.Instance!);
        var refusals = new[] { (Magnate, "internet"), ("com.quarnby.gems_5000", "never have more than $30") };
        foreach (var (product, reason) in refusals)
            Refused(product, reason);
        TellDate(stage, new(2027, 3, 3));
        Refused(Magnate, "$5 more comes on Monday, 08/03/2027");
        Assert.All(heard, static line => Assert.EndsWith("failed: UserCancelled", line));
        Assert.Equal((3, 10), (heard.Count, Practice.CountPurse()));

        void Refused(string product, string reason)
        {
            Store.PurchaseProduct(product);
            stage.Run(0.3);
            Assert.True(stage.Sees("Practice money: $10"));
            Assert.Contains(reason, sheet.refusalText.Text);
            Assert.False(sheet.takeButton.IsInteractable);
            stage.Press(Key.Escape);
            stage.Run(0.3);
        }
    }

    [Fact]
    public void A_subscription_is_paid_each_month_and_ends_once_it_is_sure_that_it_cannot_be()
    {
        using var stage = InGame();
        Order(stage, Vip);
        stage.Restart(away: TimeSpan.FromDays(29));
        Assert.Equal((5.01m, 1), Seen());
        stage.Restart(away: TimeSpan.FromDays(2));
        Assert.Equal((0.02m, 1), Seen());
        stage.Restart(away: TimeSpan.FromDays(30));
        Assert.Equal((0.02m, 1), Seen());
        AskWithDate();
        Assert.Equal((0.02m, 0), Seen());

        // What a month of Mondays brings is only known when the date is confirmed.
        stage.Restart(away: TimeSpan.FromDays(7));
        AskWithDate();
        Order(stage, Vip);
        stage.Restart(away: TimeSpan.FromDays(31));
        Assert.Equal((0.03m, 1), Seen());
        AskWithDate();
        var (money, orders) = Seen();
        Assert.True(money > 10 && orders == 1);

        void AskWithDate()
        {
            stage.ConfirmClock(0);
            Assert.True(Store.RequestSubscriptionStatusFetch("test"));
            stage.Run(0.2);
        }

        (decimal, int) Seen()
        {
            stage.AwaitStore();
            return (Practice.CountPurse(), Practice.Purchases.Count);
        }
    }

    [Fact]
    public void Orders_from_before_there_was_a_purse_are_kept()
    {
        using var stage = InGame();
        Order(stage, Lasting);
        var path = Path.Combine(stage.Folder, "store.json");
        var books = File.ReadAllText(path);
        File.WriteAllText(path, books[books.IndexOf('[')..(books.LastIndexOf(']') + 1)]);
        stage.Kill();
        Assert.Equal(Lasting, Assert.Single(Practice.Purchases).ProductId);
        Assert.Equal(10, Practice.CountPurse());
    }

    private static void TellDate(Stage stage, DateTime date) => stage.ConfirmClock((stage.Now - date).TotalHours);

    private static void Order(Stage stage, string product)
    {
        Store.PurchaseProduct(product);
        stage.Answer("TakeProduct");
    }
}
