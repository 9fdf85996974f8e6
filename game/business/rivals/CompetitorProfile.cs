namespace Quarnby;

/// <summary>One of the named rivals.</summary>
public sealed class CompetitorProfile
{
    public string profileId = "";
    public string companyName = "";
    public string ceoName = "";
    public string ceoNameKey = "";

    /// <summary>Asked when the face is first shown: taking it costs a frame.</summary>
    public Func<Sprite>? portrait;
    public Sprite? logoSprite;
    public Color brandColor = Color.White;
    public CompetitorPersonality personality = CompetitorPersonality.Conservative;

    /// <summary>Said where the keys have no text.</summary>
    public string[] catchphrases = [];
    public string[] catchphraseKeys = [];

    /// <summary>0 leaves it to chance.</summary>
    public long startingNetWorth;
    public LeagueType startingLeague = LeagueType.Quarnbyes;

    public Sprite? ceoAvatar => portrait?.Invoke();

    public string GetLocalizedCeoName() => TextOf(ceoNameKey) ?? ceoName;

    public string PickLocalizedCatchphrase() => TextOf(AnyOf(catchphraseKeys)) ?? AnyOf(catchphrases);

    public string PickCatchphrase() => PickLocalizedCatchphrase();

    public string GetAccentHex() => "#" + brandColor.ToHex();

    private static string AnyOf(string[] texts) => texts.Length == 0 ? "" : Chance.Pick(texts);

    private static string? TextOf(string key) => key.Length > 0 && Loc.Has(key) && Loc.Get(key) is { Length: > 0 } text ? text : null;
}
