namespace Quarnby;

/// <summary>One item of the feed. Its texts are kept as they were posted, in the language of that moment.</summary>
public sealed class NewsItem
{
    public int id;
    public int gameTimeMinutes;
    public int gameDay;
    public int categoryInt;
    public int importanceInt;
    public string title = "";
    public string body = "";
    public string iconKey = "";

    /// <summary>As in "#FFD94D"; empty for the colour of the category.</summary>
    public string accentHex = "";

    /// <summary>The id or the company name of the rival that it is about.</summary>
    public string sourceId = "";

    /// <summary>Where a tap leads: "chat:" or "mail:" and a key.</summary>
    public string link = "";

    public NewsCategory Category
    {
        get => (NewsCategory)categoryInt;
        set => categoryInt = (int)value;
    }

    public NewsImportance Importance
    {
        get => (NewsImportance)importanceInt;
        set => importanceInt = (int)value;
    }

    /// <summary>It tells of something that has ended since, and pops up no more.</summary>
    internal bool IsOver { get; set; }

    public bool HasLink => !string.IsNullOrEmpty(link);
}
