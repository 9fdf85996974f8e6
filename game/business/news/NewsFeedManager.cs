namespace Quarnby;

[Pending]
public sealed class NewsFeedManager : Manager<NewsFeedManager>
{
    public void Post(NewsCategory category, NewsImportance importance, string title, string body, string? iconKey = null) { }
}
