using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

public class BoardServiceTests : IDisposable
{
    private readonly StageServer _server;

    public BoardServiceTests()
        : this(new StageServer()) { }

    protected BoardServiceTests(StageServer server) => _server = server;

    public void Dispose() => _server.Dispose();

    [Fact]
    public void An_address_makes_the_disk_only_so_much_fuller()
    {
        // Each takes two bytes.
        var text = new string('ж', Limits.DeviceTextLength / 2);
        var crowd = Enumerable.Range(0, Limits.StoredBytes.Burst / (2 * text.Length)).Select(_ => _server.AddResident().Link).ToArray();
        Assert.All(crowd, link => Assert.Null(link.RefusalOf(new SetDeviceText(text))));
        var late = _server.AddResident();
        Assert.Equal(Refusal.TooFast, late.Link.RefusalOf(new SetDeviceText(text))?.Code);

        // What takes the place of as much, or is gone again, doesn't count.
        crowd[0].Ask(new SetDeviceText(text));
        crowd[0].Ask(new SetDeviceText(""));
        late.Link.Ask(new SetDeviceText(text));
    }

    [Fact]
    public void An_address_reads_only_so_many_whole_saves_at_once_and_more_a_little_later()
    {
        var (eve, friend) = (_server.AddResident(), _server.AddResident());
        var read = 0;
        while (eve.Link.RefusalOf(new GetDeviceText()) is null && eve.Link.RefusalOf(new ReadValue($"saves/{eve.Id}/main")) is null)
        {
            read += 2;
            _server.Now += TimeSpan.FromSeconds(0.2);
        }
        Assert.InRange(read, Limits.SavesRead.Burst, 2 * Limits.SavesRead.Burst);
        Assert.Equal(Refusal.TooFast, friend.Link.RefusalOf(new GetDeviceText())?.Code);
        _server.Now += TimeSpan.FromSeconds(1);
        Assert.Equal("", friend.Link.Ask(new GetDeviceText()).Text);
    }

    [Fact]
    public void The_best_score_stays_with_its_metadata_and_of_equals_the_earlier_leads()
    {
        var (a, b, c) = (Player("A"), Player("B"), Player("C"));
        foreach (
            var (link, score, metadata) in new[] { (b, 5, "b5"), (c, 9, "c9"), (a, 2, "a2"), (a, 5, "a5"), (b, 5, "again"), (c, 1, "c1") }
        )
        {
            _server.Now += TimeSpan.FromSeconds(1);
            link.Ask(new AddScore("networth", score, metadata));
        }

        var page = a.Ask(new GetScores("networth", Offset: 1, Limit: 5));

        Assert.Equal(3, page.Total);
        Assert.Equal([new(b.InstallationId, "B", 1, 5, "b5"), new(a.InstallationId, "A", 2, 5, "a5")], page.Entries);
        Assert.Equal(
            [new(c.InstallationId, "C", 0, 9, "c9"), .. page.Entries],
            new[] { c, b, a }.Select(static link => link.Ask(new GetOwnScore("networth")))
        );
    }

    [Fact]
    public void A_weekly_board_is_empty_from_monday()
    {
        var link = Player("A");
        _server.Now = new(2031, 1, 5, 23, 59, 59, DateTimeKind.Utc);
        link.Ask(new AddScore("oil_sold", 7, ""));
        link.Ask(new AddScore("oil_sold_weekly", 7, ""));
        Assert.Equal(7, link.Ask(new GetOwnScore("oil_sold_weekly")).Score);

        _server.Now += TimeSpan.FromSeconds(1);

        Assert.NotNull(link.RefusalOf(new GetOwnScore("oil_sold_weekly")));
        Assert.Equal(7, link.Ask(new GetOwnScore("oil_sold")).Score);
    }

    [Fact]
    public void There_are_no_other_boards_and_no_endless_scores()
    {
        var link = Player("A");
        Assert.Equal(Refusal.Failed, link.RefusalOf(new AddScore("mine_weekly", 1, ""))?.Code);
        link.Tell(new AddScore("networth", double.PositiveInfinity, ""));
        Assert.Equal(Farewell.Malformed, link.Ending?.Farewell);
    }

    [Fact]
    public void Each_installation_has_its_own_text()
    {
        var link = _server.Link();
        link.Ask(new SetDeviceText("'; drop table users; --"));
        Assert.Equal("", _server.Link().Ask(new GetDeviceText()).Text);
        Assert.Equal("'; drop table users; --", _server.Link(link.Secret).Ask(new GetDeviceText()).Text);
    }

    private BareLink Player(string name)
    {
        var link = _server.Link();
        link.Ask(new SetPlayerName(name));
        return link;
    }
}
