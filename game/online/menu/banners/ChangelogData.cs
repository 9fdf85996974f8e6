namespace Quarnby;

/// <summary>What is new in this version, in each language.</summary>
public sealed class ChangelogData
{
    public const string ResourcesName = "ChangelogData";

    /// <summary>Shown as the version, and remembered: another id is shown again.</summary>
    public string changelogId = "";
    public string textRu = "";
    public string textEn = "";
    public string textKk = "";
    public string textEs = "";
    public string textFr = "";
    public string textDe = "";
    public string textPt = "";
    public string textIt = "";
    public string textPl = "";
    public string textTr = "";
    public string textId = "";
    public string textJa = "";
    public string textKo = "";
    public string textAr = "";

    /// <summary>English stands in for a missing text, and Russian for that.</summary>
    public string GetText(string? langCode)
    {
        var own = langCode switch
        {
            "ru" => textRu,
            "kk" => textKk,
            "es" => textEs,
            "fr" => textFr,
            "de" => textDe,
            "pt" => textPt,
            "it" => textIt,
            "pl" => textPl,
            "tr" => textTr,
            "id" => textId,
            "ja" => textJa,
            "ko" => textKo,
            "ar" => textAr,
            _ => textEn,
        };
        return Array.Find([own, textEn, textRu], static text => !string.IsNullOrWhiteSpace(text)) ?? "";
    }
}
