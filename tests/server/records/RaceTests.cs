using Quarnby.Staging;
using Quarnby.Wire;
using static Quarnby.Tests.Resident;

namespace Quarnby.Tests;

/// <summary>Requests that are under way at the same moment, of which only one can be right.</summary>
public class RaceTests : IDisposable
{
    private const string Seven = "buildings/b1/units/7";
    private const int Rounds = 5;

    private readonly StageServer[] _servers;
    private int _links;

    public RaceTests()
        : this([new StageServer()]) { }

    protected RaceTests(StageServer[] servers) => _servers = servers;

    private StageServer Server => _servers[0];

    public void Dispose()
    {
        foreach (var server in _servers)
            server.Dispose();
    }

    [Fact]
    public void One_of_twenty_gets_the_unit_and_only_he_an_index()
    {
        var rivals = Several(20);
        var winner = Assert.Single(Race(rivals, static rival => rival.Claim(7)));
        Assert.Equal(winner.Id, Server.Get(Seven)["o"].Value);
        Assert.Equal([winner.Id], Server.Get("apartmentIndex").Children.Select(static index => index.Key));
    }

    [Fact]
    public void One_user_on_several_links_gets_one_unit()
    {
        var unit = 0;
        Assert.Single(Race(Several(8, secret: new byte[Limits.SecretBytes]), twin => twin.Claim(++unit)));
        Assert.Single(Server.Get("buildings/b1/units").Children);
    }

    [Fact]
    public void A_door_code_that_is_drawn_twice_opens_one_door()
    {
        var winner = Assert.Single(Race(Several(8), static rival => Update(("apartmentCodes/ABC23", Code(rival.Id)))));
        Assert.Equal(winner.Id, Server.Get("apartmentCodes/ABC23/o").Value);
    }

    [Fact]
    public void An_abandoned_unit_is_freed_or_its_owner_returns_never_both()
    {
        var both = Several(2);
        for (var round = 0; round < Rounds; round++)
        {
            Server.Set(Seven, Unit(both[0].Id, ",'g':1"));
            var winner = Assert.Single(Race(both, one => Update((Seven, one == both[0] ? Unit(one.Id) : null))));
            Assert.Equal(winner == both[0], Server.Get(Seven).Exists);
        }
    }

    [Fact]
    public void A_transfer_key_serves_one_takeover_and_is_never_shown()
    {
        var (guest, token) = (Several(1)[0], new string('a', 64));
        guest.Link.Ask(guest.Claim(7));
        guest.Write(("apartmentCodes/ABC23", Code(guest.Id)), ($"apartmentTransfer/{guest.Id}", $"{{'k':'{token}','ts':1}}"));
        var proof = $",'tk':'{token}'";

        var winner = Assert.Single(
            Race(Several(6), heir => Update((Seven, Unit(heir.Id, proof)), ("apartmentCodes/ABC23", Code(heir.Id, proof))))
        );

        Assert.All(
            [guest.Read(Seven), Server.Get("apartmentCodes/ABC23")],
            record => Assert.Equal((winner.Id, false), (record["o"].Value, record["tk"].Exists))
        );
        Assert.False(Server.Get("apartmentTransfer").Exists);
    }

    [Fact]
    public void Of_several_letters_at_once_one_arrives()
    {
        var recipient = Several(1)[0];
        Assert.Single(Race(Several(8, secret: new byte[Limits.SecretBytes]), twin => twin.Letter(Server.Now, recipient.Id)));
        Assert.Single(recipient.Read($"mail/{recipient.Id}").Children);
    }

    [Fact]
    public void A_free_name_goes_to_one_guest()
    {
        var rival = 0;
        Assert.Single(Race(Several(3), _ => new LinkAccount("Ada", Password + rival++, MayCreate: true), LinkAccount.WrongPassword));
    }

    [Fact]
    public void Lines_that_are_sent_at_once_all_reach_every_listener_once()
    {
        var crowd = Several(12);
        foreach (var one in crowd)
            one.Link.Ask(new ListenToChildren(1, "chat/global", 50));

        Assert.Equal(crowd, Race(crowd, one => one.Line(Server.Now)));

        var keys = Server.Get("chat/global").Children.Select(static line => line.Key).ToList();
        Assert.Equal(crowd.Length, keys.Count);
        Assert.All(crowd, one => Assert.Equal(keys, Heard(one).Order(StringComparer.Ordinal)));

        static IEnumerable<string> Heard(Resident one) =>
            one.Link.Take<ChildrenChanged>().SelectMany(static news => news.Added).Select(static line => line.Key);
    }

    private Resident[] Several(int count, byte[]? secret = null) =>
        [.. Enumerable.Range(0, count).Select(_ => _servers[_links++ % _servers.Length].AddResident(secret))];

    /// <summary>Those whose request was carried out. All others must have been refused for the right reason, not have failed.</summary>
    private static Resident[] Race<T>(Resident[] rivals, Func<Resident, IRequest<T>> request, int refusedAs = Refusal.Denied)
        where T : IMessage
    {
        var answers = rivals.Select(rival => rival.Link.AskAsync(request(rival))).ToArray();
        Task.WhenAny(Task.WhenAll(answers)).Wait();
        foreach (var lost in answers.Where(static answer => answer.IsFaulted))
            Assert.Equal(refusedAs, Assert.IsType<RefusedException>(lost.Exception!.InnerException).Refusal.Code);
        return [.. rivals.Where((_, i) => answers[i].IsCompletedSuccessfully)];
    }
}
