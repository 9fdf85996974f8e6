namespace Quarnby;

[Pending]
public sealed class NewsFeedManager : Manager<NewsFeedManager>, ISaved<NewsFeedSaveData>
{
    public void Post(NewsCategory category, NewsImportance importance, string title, string body, string? iconKey = null) { }

    public void LoadFromSave(NewsFeedSaveData? record) { }

    public NewsFeedSaveData GetSaveData() => new();
}
