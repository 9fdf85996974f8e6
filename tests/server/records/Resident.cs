using System.Security.Cryptography;
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

/// <summary>A user of the database without a game. Its JSON is written with single quotes.</summary>
internal sealed class Resident(BareLink link)
{
    public const string Password = "correct horse";

    public BareLink Link => link;
    public string Id { get; } = link.Ask(new SignIn()).UserId;

    public static string KeyAt(DateTime time) =>
        PushKey.Make(new DateTimeOffset(time).ToUnixTimeMilliseconds(), RandomNumberGenerator.GetBytes(PushKey.ChanceDigits));

    public static string Unit(string owner, string more = "") => $"{{'o':'{owner}','n':'Ada','co':'','lg':-1,'ts':1,'seen':1{more}}}";

    public static string Code(string owner, string more = "") => $"{{'o':'{owner}','b':'b1','u':7,'t':0,'n':'Ada'{more}}}";

    public static UpdateRecords Update(params (string Path, string? Json)[] records) =>
        new(records.ToDictionary(static record => record.Path, static record => record.Json?.Replace('\'', '"')));

    public UpdateRecords Claim(int unit) =>
        Update(($"buildings/b1/units/{unit}", Unit(Id)), ($"apartmentIndex/{Id}", $"{{'b':'b1','u':{unit}}}"));

    public UpdateRecords Line(DateTime now, string text = "hi") =>
        Update(($"chat/global/{KeyAt(now)}", $"{{'u':'{Id}','n':'Ada','t':'{text}','ts':1}}"));

    public UpdateRecords Letter(DateTime now, string to) =>
        Update(($"mail/{to}/{KeyAt(now)}", $"{{'f':'{Id}','n':'Ada','t':'hi','ts':1}}"), ($"mailSent/{Id}/{to}/{now:yyyyMMdd}", "true"));

    public void Write(params (string Path, string? Json)[] records) => link.Ask(Update(records));

    public StoredValue Read(string path) => new("", link.Ask(new ReadValue(path)).Json);

    public Resident Named(string name)
    {
        link.Ask(new LinkAccount(name, Password, MayCreate: true));
        return this;
    }
}
