namespace Quarnby;

public enum NewsImportance
{
    /// <summary>Listed, but never unread.</summary>
    Low,
    Normal,

    /// <summary>Rings the phone and pops up as a toast.</summary>
    High,
}
