using System.Globalization;
using Microsoft.Extensions.DependencyInjection;
using Quarnby.Server;
using Quarnby.Staging;
using Quarnby.Wire;
using static Quarnby.Tests.Resident;

namespace Quarnby.Tests;

/// <summary>Who may read and write what. $me is a guest, $you another, $named has an account, $nobody has not signed in.</summary>
public sealed class RuleTests(RuleTests.House house) : IClassFixture<RuleTests.House>
{
    private const string Seven = "buildings/b1/units/7";
    private const string Door = "apartmentCodes/ABC23";
    private static readonly string Token = new('a', 64);
    private static readonly string WithToken = $",'tk':'{Token}'";

    private static readonly (string, string?) MyIndex = ("apartmentIndex/$me", "{'b':'b1','u':7}");
    private static readonly (string, string?) Marker = ("mailSent/$me/$you/$day", "true");
    private static readonly (string, string?) MyLetter = ("mail/$you/$key", "{'f':'$me','n':'A','t':'hi','ts':1,'a':'b1-7'}");
    private static readonly (string, string?) YourKey = ("apartmentTransfer/$you", $"{{'k':'{Token}','ts':1}}");
    private static readonly (string, string?) MyLock = ("sessions/$me", "{'ts':1,'i':'$device'}");
    private static readonly (string, string?) Shot = ("bugreport/shots/$key", "'AAAA'");

    private static readonly Case[] Cases =
    [
        Allow("live values, before signing in", Read("liveops/config"), by: "$nobody"),
        Deny("writing live values", Write(("liveops/config", "{'v':1}"))),
        Deny("deleting live values", Write(("liveops/config", null)), [("liveops/config", "{'v':1}")]),
        Deny("a path that is not listed", Write(("other/$me", "1"))),
        Deny("the root", Read("")),
        Deny("all of the chat's nodes", Read("chat")),
        Deny("a path with a step back", Read("mail/$me/../$you")),
        Allow("reading a switch", Read("chat/config/enabled")),
        Deny("throwing a switch", Write(("chat/config/enabled", "false"))),
        // Chat
        Allow("reading the chat", Read("chat/global")),
        Deny("reading the chat before signing in", Read("chat/global"), by: "$nobody"),
        Allow("a line", Write(Line())),
        Allow("a reply with a VIP mark", Write(Line(more: ",'rk':'','ru':'$you','rn':'B','rt':'ho','v':1"))),
        Deny("a line before signing in", Write(Line()), by: "$nobody"),
        Deny("a line in another's name", Write(Line(author: "$you"))),
        Deny("a line while the chat is off", Write(Line()), [("chat/config/enabled", "false")]),
        Deny("changing a line", Write(Line(text: "ho")), [Line()]),
        Deny("deleting a line", Write(("chat/global/$key", null)), [Line()]),
        Deny("a key of the future", Write(Line(key: "$future"))),
        Deny("a key of the past", Write(Line(key: "$past"))),
        Deny("a key that is no push key", Write(Line(key: "zz"))),
        Allow("200 letters", Write(Line(text: new('я', 200)))),
        Deny("201 letters", Write(Line(text: new('я', 201)))),
        Deny("a field too many", Write(Line(more: ",'x':1"))),
        Deny("a field too few", Write(("chat/global/$key", "{'u':'$me','n':'A','t':'hi'}"))),
        Deny("a field of another type", Write(Line(more: ",'v':'1'"))),
        Deny("a field that is null", Write(Line(more: ",'rt':null"))),
        Deny("a field twice", Write(Line(author: "$you", more: ",'u':'$me'"))),
        Deny("half a character", Write(Line(text: "\\ud800"))),
        Deny("no JSON", Write(("chat/global/$key", "{"))),
        Deny("writing inside a record", Write(("chat/global/$key/t", "'ho'")), [Line()]),
        Allow("a complaint", Write(Complaint("$me"))),
        Deny("a complaint in another's name", Write(Complaint("$you"))),
        Deny("a complaint in the place of another", Write(Complaint("$me")), [Complaint("$you")]),
        Deny("reading a complaint", Read("chat/reports/$key"), [Complaint("$me")]),
        // Bug reports
        Allow("a bug report with its shot", Write(Report("$me"), Shot)),
        Deny("a bug report in another's name", Write(Report("$you"))),
        Deny("a bug report in the place of another", Write(Report("$me")), [Report("$you")]),
        Deny("a bug report while they are off", Write(Report("$me")), [("bugreport/config/enabled", "false")]),
        Deny("a shot without its report", Write(Shot), [Report("$me")]),
        Deny("reading bug reports", Read("bugreport/reports")),
        // Units
        Allow("listing the units", Read("buildings/b1/units")),
        Allow("claiming a unit", Write((Seven, Unit("$me")), MyIndex)),
        Deny("claiming without the index", Write((Seven, Unit("$me"))), [MyIndex]),
        Deny("claiming two at once", Write((Seven, Unit("$me")), ("buildings/b1/units/8", Unit("$me")), MyIndex)),
        Deny("claiming a second", Write((Seven, Unit("$me")), MyIndex), [("buildings/b1/units/8", Unit("$me"))]),
        Deny("claiming for another", Write((Seven, Unit("$you")), MyIndex)),
        Deny("claiming a taken unit", Write((Seven, Unit("$me")), MyIndex), [(Seven, Unit("$you"))]),
        Deny("claiming under another spelling", Write(("buildings/b1/units/07", Unit("$me")), MyIndex)),
        Deny("claiming above the roof", Write(("buildings/b1/units/61", Unit("$me")), ("apartmentIndex/$me", "{'b':'b1','u':61}"))),
        Allow("rewriting the own unit", Write((Seven, Unit("$me", ",'cf':5"))), [(Seven, Unit("$me"))]),
        Deny("giving a unit away", Write((Seven, Unit("$you"))), [(Seven, Unit("$me"))]),
        Allow("selling", Write((Seven, null), ("apartmentIndex/$me", null)), [(Seven, Unit("$me")), MyIndex]),
        Allow("freeing a free unit", Write((Seven, null))),
        Allow("freeing an abandoned unit", Write((Seven, null)), [(Seven, "{'o':'$you','g':1,'seen':$31days}")]),
        Deny("freeing a guest's after 30 days", Write((Seven, null)), [(Seven, "{'o':'$you','g':1,'seen':$30days}")]),
        Allow(
            "freeing an abandoned unit that is said to be paid for",
            Write((Seven, null)),
            [(Seven, "{'o':'$you','g':1,'p':1,'seen':$31days}")]
        ),
        Deny("freeing an account's", Write((Seven, null)), [(Seven, "{'o':'$you','seen':$31days}")]),
        Deny("reading another's index", Read("apartmentIndex/$you")),
        Deny("writing another's index", Write(("apartmentIndex/$you", "{'b':'b1','u':7}"))),
        // Door codes and furniture
        Allow("trying one code", Read(Door)),
        Deny("listing the codes", Read("apartmentCodes")),
        Deny("listening to the codes", _ => new ListenToChildren(1, "apartmentCodes", 50)),
        Deny("listening to the codes as a value", _ => new ListenToValue(1, "apartmentCodes")),
        Allow("a free code", Write((Door, Code("$me")))),
        Deny("a taken code", Write((Door, Code("$me"))), [(Door, Code("$you"))]),
        Deny("a code of other letters", Write(("apartmentCodes/abc10", Code("$me")))),
        Allow("deleting the own code", Write((Door, null)), [(Door, Code("$me"))]),
        Deny("deleting another's code", Write((Door, null)), [(Door, Code("$you"))]),
        Allow("reading another's furniture", Read("apartmentDecor/$you")),
        Allow("publishing furniture", Write(Furniture("$me", 4096))),
        Deny("too much furniture", Write(Furniture("$me", 4097))),
        Deny("furnishing another's flat", Write(Furniture("$you", 1))),
        // From a guest to an account
        Allow("a guest's transfer key", Write(YourKey), by: "$you"),
        Deny("an account's transfer key", Write(("apartmentTransfer/$named", YourKey.Item2)), by: "$named"),
        Deny("writing another's transfer key", Write(YourKey)),
        Deny("reading another's transfer key", Read("apartmentTransfer/$you/k"), [YourKey]),
        Allow("a takeover", Write((Seven, Unit("$me", WithToken))), [(Seven, Unit("$you")), YourKey]),
        Deny("a takeover that was not offered", Write((Seven, Unit("$me", WithToken))), [(Seven, Unit("$you"))]),
        Deny("a takeover with another key", Write((Seven, Unit("$me", WithToken.Replace('a', 'b')))), [(Seven, Unit("$you")), YourKey]),
        Deny("a takeover of a third's code", Write((Door, Code("$me", WithToken))), [(Door, Code("$named")), YourKey]),
        Allow("finishing a takeover", Write((Seven + "/tk", null), (Door + "/tk", null)), [(Seven, Unit("$me"))]),
        Deny("deleting another field", Write((Seven + "/p", null)), [(Seven, Unit("$you", ",'p':1"))]),
        // Mail
        Allow("a letter", Write(MyLetter, Marker)),
        Deny("a letter without its marker", Write(MyLetter)),
        Deny("a second letter in a day", Write(MyLetter, Marker), [Marker]),
        Deny("two letters on one marker", Write(MyLetter, ("mail/$you/$other", MyLetter.Item2), Marker)),
        Deny("a letter on another day's marker", Write(MyLetter, ("mailSent/$me/$you/20000101", "true"))),
        Deny("a letter in another's name", Write(("mail/$you/$key", "{'f':'$named','n':'A','t':'hi','ts':1}"), Marker)),
        Deny("a letter to nobody", Write(("mail/x/$key", MyLetter.Item2), ("mailSent/$me/x/$day", "true"))),
        Deny("taking a marker back", Write((Marker.Item1, null)), [Marker]),
        Allow("reading the own mail", Read("mail/$you"), by: "$you"),
        Deny("reading another's mail", Read("mail/$you"), [MyLetter]),
        Deny("reading a letter that one has sent", Read("mail/$you/$key"), [MyLetter]),
        Deny("listening to another's mail", fill => new ListenToChildren(1, fill("mail/$you"), 50)),
        Deny("listing all inboxes", Read("mail")),
        Allow("deleting a letter", Write((MyLetter.Item1, null)), [MyLetter], by: "$you"),
        Deny("taking a letter back", Write((MyLetter.Item1, null)), [MyLetter]),
        Deny("probing who has written to whom", Write(("mailSent/$you/$named/$day", null))),
        // Settlements
        Allow("saying first how a deal ended", Write(Word("$me"))),
        Allow("saying it as the other of the two", Write(Word("$you")), by: "$you"),
        Allow("saying the same again", Write(Word("$me")), [Word("$me")]),
        Deny("changing one's word", Write(Word("$me", "4,1")), [Word("$me")]),
        Deny("saying it second", Write(Word("$me")), [Word("$you")]),
        Deny("saying it in the other's name", Write(Word("$you"))),
        Deny("saying it as a stranger", Write(Word("$named")), by: "$named"),
        Deny("clearing a deal of others", Write((Word("").Item1, null)), [Word("$me")], by: "$named"),
        Deny("clearing the other's word", Write((Word("").Item1, null)), [Word("$you")]),
        Allow("clearing one's own word", Write((Word("").Item1, null)), [Word("$me")]),
        // Saves
        Allow("taking the play lock", Write(("sessions/$me", "{'ts':{'.now':true}}"))),
        Deny("naming the lock's holder", Write(("sessions/$me", "{'ts':{'.now':true},'i':'x'}"))),
        Deny("taking another's play lock", Write(("sessions/$you", "{'ts':{'.now':true}}"))),
        Allow("saving", Write(("saves/$me/main", "'text'")), [MyLock]),
        Deny("saving without the lock", Write(("saves/$me/main", "'text'")), [("sessions/$me", "{'ts':1,'i':'x'}")]),
        Deny("deleting a save without the lock", Write(("saves/$me/main", null)), [("saves/$me/main", "'text'")]),
        Deny("saving into further slots", Write(("saves/$me/more", "'text'")), [MyLock]),
        Deny("saving for another", Write(("saves/$you/main", "'text'")), [MyLock]),
        Deny("reading another's save", Read("saves/$you/main")),
    ];

    public static TheoryData<string> Names => [.. Cases.Select(static known => known.Name)];

    [Theory, MemberData(nameof(Names))]
    public void The_table_holds(string name)
    {
        var (_, isAllowed, request, given, by) = Cases.Single(known => known.Name == name);
        var fill = house.Begin();
        foreach (var (path, json) in given)
            house.Server.Set(fill(path), fill(json!));
        var before = house.Rows();

        var refusal = request(fill) switch
        {
            ReadValue read => house.Links[by].RefusalOf(read),
            var other => house.Links[by].RefusalOf((IRequest<Done>)other),
        };

        Assert.Equal(isAllowed ? null : Refusal.Denied, refusal?.Code);
        if (!isAllowed)
            Assert.Equal(before, house.Rows());
    }

    private static Case Allow(string name, Request request, (string, string?)[]? given = null, string by = "$me") =>
        new(name, true, request, given ?? [], by);

    private static Case Deny(string name, Request request, (string, string?)[]? given = null, string by = "$me") =>
        new(name, false, request, given ?? [], by);

    private static Request Read(string path) => fill => new ReadValue(fill(path));

    private static Request Write(params (string Path, string? Json)[] records) =>
        fill => Update([.. records.Select(record => (fill(record.Path), record.Json is null ? null : fill(record.Json)))]);

    private static (string, string?) Line(string author = "$me", string text = "hi", string key = "$key", string more = "") =>
        ($"chat/global/{key}", $"{{'u':'{author}','n':'A','t':'{text}','ts':1{more}}}");

    private static (string, string?) Word(string by, string word = "") => ("settlements/$me/$you/1-69", $"{{'by':'{by}','word':'{word}'}}");

    private static (string, string?) Complaint(string by) =>
        ("chat/reports/$key", $"{{'src':'mail','by':'{by}','u':'x','n':'B','t':'ho','key':'','at':1}}");

    private static (string, string?) Furniture(string owner, int length) =>
        ($"apartmentDecor/{owner}", $"{{'v':1,'items':'{new string('x', length)}','dv':1,'n':1,'cf':0,'ts':1}}");

    private static (string, string?) Report(string by) =>
        (
            "bugreport/reports/$key",
            $"{{'v':1,'uid':'{by}','nick':'','tg':'','cat':1,'text':'It broke','day':1,'lvl':1,'money':0,'scene':'Game','pos':'1 2 3',"
                + "'slot':'main','fps':30,'build':'1.4','sv':57,'lang':'en','dev':'x','os':'y','mem':1,'hasShot':true,'log':'','ts':{'.now':true}}"
        );

    /// <param name="fill">Puts ids, keys and times in the place of their names.</param>
    private delegate IMessage Request(Func<string, string> fill);

    private sealed record Case(string Name, bool IsAllowed, Request Request, (string, string?)[] Given, string By);

    /// <summary>One server for all cases, emptied before each.</summary>
    public sealed class House : IDisposable
    {
        private readonly Dictionary<string, string> _ids = [];

        public House()
        {
            Links["$nobody"] = Server.Link();
            foreach (var name in (string[])["$me", "$you", "$named"])
                _ids[name] = new Resident(Links[name] = Server.Link()).Id;
            Links["$named"].Ask(new LinkAccount("Named", Password, MayCreate: true));
        }

        public StageServer Server { get; } = new();
        public Dictionary<string, BareLink> Links { get; } = [];

        private Storage Storage => Server.Services.GetRequiredService<Storage>();

        public Func<string, string> Begin()
        {
            Storage.Run(static sql => sql.Execute($"delete from records")).Wait();
            Server.Set("chat/config/enabled", "true");
            Server.Set("bugreport/config/enabled", "true");
            // No rate is left used up.
            var now = Server.Now += TimeSpan.FromDays(1);
            var words = new Dictionary<string, string>(_ids)
            {
                ["$device"] = Links["$me"].InstallationId,
                ["$key"] = KeyAt(now),
                ["$other"] = KeyAt(now),
                ["$future"] = KeyAt(now.AddSeconds(301)),
                ["$past"] = KeyAt(now.AddSeconds(-301)),
                ["$day"] = now.ToString("yyyyMMdd", CultureInfo.InvariantCulture),
                ["$30days"] = $"{new DateTimeOffset(now.AddDays(-30)).ToUnixTimeSeconds()}",
                ["$31days"] = $"{new DateTimeOffset(now.AddDays(-31)).ToUnixTimeSeconds()}",
            };
            return text => words.Aggregate(text, static (filled, word) => filled.Replace(word.Key, word.Value));
        }

        public List<string> Rows() =>
            Storage
                .Run(static sql => sql.Rows($"select parent || key || json from records order by 1", static row => row.GetString(0)))
                .Result;

        public void Dispose() => Server.Dispose();
    }
}
