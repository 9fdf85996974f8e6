/*
 * Checks how news reaches the player: the bell and list, the look of a row, and the toasts. Tests
 * post items or raise price events, let the stage run for a stated time, and then look at what is
 * visible. The times matter, since toasts take turns, wait behind an open window and vanish by
 * themselves. Price toasts also depend on whether the price still holds when the window closes.
 */
using System.Globalization;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class NewsScreenTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    /// <summary>
    /// Row order and unread counts are compared exactly, so each test starts from an empty feed.
    /// </summary>
    public NewsScreenTests() => Feed.ClearAll();

    private static NewsFeedManager Feed => NewsFeedManager.Instance!;
    private static NewsFeedPanelUI Panel => NewsFeedPanelUI.Instance!;

    public void Dispose() => _stage.Dispose();

    private static void Post(string title, NewsImportance importance = NewsImportance.High, string? link = null) =>
        Feed.Post(NewsCategory.Self, importance, title, "", link: link);

    /// <param name="factor">Of what it is without a surge.</param>
    private static int PriceOf(string factor) =>
        Maths.Round(OilPriceManager.Instance!.GetCurrentPricePerUnit() * float.Parse(factor, CultureInfo.InvariantCulture));

    /// <summary>
    /// Only the event is raised; the manager's own price stays, so successive factors all refer to
    /// the same base.
    /// </summary>
    private static void SetPrice(string factor) => OilPriceManager.Instance!.OnPriceChanged.Raise(PriceOf(factor), PriceTrend.Up);

    [Fact]
    public void The_bell_counts_and_the_list_shows_what_was_new_when_it_opened()
    {
        for (var i = 1; i <= 120; i++)
            Post($"Item {i}", NewsImportance.Normal);
        // The bell counts all 120 posts although the list keeps 50, and normal importance brings
        // no toast.
        Assert.True(_stage.Sees("99+"));
        Assert.False(_stage.Sees("NewsToast"));

        _stage.Press(Key.Tab);
        _stage.Run(0.3);
        _stage.Tap("Strip news_header");
        _stage.Run(0.3);
        // Opening the list sets the count to zero at once, but the rows keep their markers so that
        // the player can see what was new.
        Assert.Equal((0, false, 50), (Feed.UnreadCount, _stage.Sees("99+"), Panel.rows.Count(static row => row.unreadMarker.IsActive)));
        _stage.Tap("MarkAllRead");
        Assert.DoesNotContain(Panel.rows, static row => row.unreadMarker.IsActive);

        Post("Late", NewsImportance.Normal);
        Assert.Equal(["Late", "Item 120"], Panel.rows.Take(2).Select(static row => row.face.titleText.Text));
        Feed.ClearAll();
        Assert.Equal((0, true, Loc.Get("news_header")), (Panel.rows.Count, Panel.emptyState.IsActive, Panel.headerText.Text));
    }

    /// <summary>
    /// The short form "#F00" is read as full red. "#GG0000" is no valid colour, so the row falls
    /// back to that of category 1, and an empty accent does the same for category 9.
    /// </summary>
    [Theory]
    [InlineData(1, "#F00", 1, 0)]
    [InlineData(1, "#00FF00", 0, 1)]
    [InlineData(1, "#GG0000", 1, 0.78f)]
    [InlineData(9, "", 0.85f, 0.85f)]
    public void A_row_has_its_accent_or_that_of_its_category(int category, string accent, float red, float green)
    {
        Feed.Post(
            new()
            {
                title = "Made",
                categoryInt = category,
                accentHex = accent,
                iconKey = "unknown",
                gameDay = 2,
                gameTimeMinutes = 1570,
            }
        );
        Panel.Open();
        var row = Panel.rows[0];
        Assert.Equal((red, green), (row.face.accentStripe.Color.R, row.face.accentStripe.Color.G));
        // 1570 minutes are one day of 1440 and 130 more, hence 02:10; the day itself is taken from
        // gameDay. Without a link the row can't be tapped.
        Assert.Equal((Loc.Get("news_day_time_fmt", 2, "02:10"), false), (row.timeText.Text, row.tapButton.IsInteractable));
        Assert.Same(Panel.defaultIcon, row.face.iconImage.Sprite);
    }

    [Fact]
    public void Toasts_come_in_turn_also_in_a_pause_and_N_closes_one()
    {
        // With the game's time stopped, the toasts can only move on by real time.
        Time.Scale = 0;
        foreach (var title in (string[])["Alpha", "Beta", "Gamma"])
            Post(title);
        // Alpha is still up after 3.9 seconds and Beta has followed by 4.7. The key then closes
        // Beta early, so Gamma shows half a second later.
        _stage.Run(3.9);
        Assert.Equal((true, false), (_stage.Sees("Alpha"), _stage.Sees("Beta")));
        _stage.Run(0.8);
        Assert.True(_stage.Sees("Beta"));
        _stage.Press(Key.N);
        _stage.Run(0.5);
        Assert.True(_stage.Sees("Gamma"));
        _stage.Run(4);
        Assert.False(_stage.Sees("NewsToast"));
    }

    [Fact]
    public void A_toast_and_the_unlock_banner_wait_unseen_until_the_window_is_closed()
    {
        Panel.Open();
        Post("Alpha");
        SystemUnlockManager.Instance!.DebugUnlock(SystemUnlockManager.Petrochem);
        // Ten seconds are more than a toast lasts, so this shows that the time behind the window
        // isn't counted.
        _stage.Run(10);
        Assert.False(_stage.Sees("NewsToast") || _stage.Sees("UnlockBanner"));

        _stage.Press(Key.Escape);
        _stage.Run(2);
        Assert.True(_stage.Sees("NewsToast") && _stage.Sees("UnlockBanner"));
        _stage.Run(3);
        Assert.False(_stage.Sees("NewsToast") || _stage.Sees("UnlockBanner"));
    }

    [Fact]
    public void A_surge_that_ended_behind_a_window_pops_up_no_more()
    {
        Panel.Open();
        OilPriceManager.Instance!.ForceHighDemand(1);
        Post("Alpha");
        _stage.Run(2);
        _stage.Press(Key.Escape);
        _stage.Run(1);
        // Alpha was posted after the surge, so seeing it within a second proves that no surge
        // toast stood before it in the queue.
        Assert.True(_stage.Sees("NewsToast") && _stage.Sees("Alpha"));
    }

    /// <summary>
    /// The second value is the factor whose toast shows at the end, or empty for none. In "2 2.1"
    /// the further rise is too small to be told, so the toast keeps the price of 2. "2 1.9" ends
    /// below what was told and shows nothing, while "2 1.9 2.1" ends above it again and does.
    /// </summary>
    [Theory]
    [InlineData("2 3", "3")]
    [InlineData("2 2.1", "2")]
    [InlineData("2 1.9", "")]
    [InlineData("2 1.9 2.1", "2")]
    [InlineData("2 1 2.1 1.5 2", "2")]
    [InlineData("2 1 1.1", "")]
    public void Of_prices_that_rose_behind_a_window_only_the_last_pops_up_unless_it_has_fallen(string prices, string told)
    {
        // The prices follow each other at once, so a cooldown would hold back the later ones.
        Scenes.Find<NewsIntegrationBootstrap>()!.priceNewsCooldownSeconds = 0;
        _stage.Run(0.1);
        Panel.Open();
        foreach (var price in prices.Split(' '))
            SetPrice(price);
        _stage.Press(Key.Escape);
        _stage.Run(1);
        Assert.Equal(told.Length > 0, _stage.Sees("NewsToast"));
        Assert.True(told.Length == 0 || _stage.Sees(Loc.Get("news_market_price_up_title", PriceOf(told))));
    }

    [Fact]
    public void A_price_whose_toast_a_window_has_covered_comes_back_no_more_when_it_has_fallen()
    {
        _stage.Run(0.1);
        SetPrice("2");
        _stage.Run(1);
        // Here the toast has already been on screen before the window covers it, unlike the prices
        // above that rose behind one.
        Assert.True(_stage.Sees("NewsToast"));
        Panel.Open();
        SetPrice("1.9");
        _stage.Run(1);
        _stage.Press(Key.Escape);
        _stage.Run(0.5);
        Assert.False(_stage.Sees("NewsToast"));
    }

    [Fact]
    public void A_toast_makes_room_for_the_scanner_and_offers_no_key_that_would_end_the_search()
    {
        Post("Alpha");
        _stage.Run(0.5);
        var toast = Interface.FindVisible("NewsToast")!;
        var usual = toast.Position;

        var scanner = Scenes.Find<ScannerHUD>()!;
        var plate = scanner.panelRoot!;
        (scanner.IsEnabled, plate.IsActive) = (false, true);
        _stage.Run(0.1);
        var apart = MathF.Abs(toast.ScreenArea.Centre.Y - plate.Rect.ScreenArea.Centre.Y);
        // Two boxes are clear of each other when their centres are further apart than half the sum
        // of their heights; both sides are doubled here.
        Assert.True(2 * apart > toast.ScreenArea.Height + plate.Rect.ScreenArea.Height);
        var keys = CardKeys.Newest!;
        Assert.Equal((true, false), (keys.yesCap!.IsActive, keys.noCap!.IsActive));

        plate.IsActive = false;
        _stage.Run(0.1);
        Assert.Equal((usual, true), (toast.Position, keys.noCap.IsActive));
    }

    [Fact]
    public void A_toast_whose_link_leads_nowhere_opens_the_list_and_drops_those_that_wait()
    {
        Post("Alpha", link: "web:1");
        Post("Beta");
        _stage.Run(0.5);
        _stage.Press(Key.Y);
        _stage.Run(0.5);
        // Beta was still waiting. Opening the list marks it read, so its toast must not follow.
        Assert.Equal((true, 0, false), (Panel.IsOpen, Feed.UnreadCount, _stage.Sees("NewsToast")));
        Assert.Contains(_stage.Lines, static line => line.Contains("«web:1»"));
    }

    [Fact]
    public void Every_icon_key_that_is_posted_has_its_icon()
    {
        var posted = Literals.PassedAs(typeof(NewsFeedManager), nameof(NewsFeedManager.Post), "iconKey");
        // A search that found nothing would let the check below pass, so one known key has to be
        // among the results.
        Assert.Contains(posted, static key => key.Text == "crisis");
        Findings.None(
            posted.Where(static key => Panel.ResolveIcon(key.Text) == Panel.defaultIcon).Select(static key => $"no icon for {key}"),
            "add the key to the library in NewsLayout.cs."
        );
    }
}
