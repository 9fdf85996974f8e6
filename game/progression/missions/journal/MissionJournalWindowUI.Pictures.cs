namespace Quarnby;

// A picture takes a while to draw, and a tab has dozens: one is drawn each frame, and the category's stands in until then.
public sealed partial class MissionJournalWindowUI
{
    /// <summary>By <see cref="MissionCategory"/>.</summary>
    public Sprite[] categoryImages = [];
    public Sprite? dailyImage;

    private readonly Dictionary<MissionData, Sprite?> _previews = [];

    private Sprite? PictureOf(MissionData data) =>
        _previews.GetValueOrDefault(data) ?? (data.isStoryMission ? categoryImages.ElementAtOrDefault((int)data.category) : dailyImage);

    private static string PlaceholderOf(MissionData data) => data.isStoryMission ? MissionGroups.GetTitle(data.category) : DailyTitle;

    private static Color ColorOf(MissionData data) => MissionColors.Of(data.isStoryMission ? data.category : MissionCategory.None);

    /// <summary>Only those that are in sight; the selected one first.</summary>
    private void DrawNextPreview()
    {
        if (!Pictures.CanTake || _selected is null || TryDrawPreview(_selected.Data))
            return;
        var view = listScroll.Node.Rect;
        for (var index = 0; index < cards.Count; index++)
        {
            var card = cards[index].Node.Rect;
            var fromMiddle = card.ToOther(view, card.LocalArea.Min + (card.Size / 2)).Y - (view.LocalArea.Y + (view.Size.Y / 2));
            if (MathF.Abs(fromMiddle) < (view.Size.Y + card.Size.Y) / 2 && TryDrawPreview(_cardMissions[index].Data))
                return;
        }
    }

    private bool TryDrawPreview(MissionData data)
    {
        if (data.preview is null || _previews.ContainsKey(data))
            return false;
        _previews[data] = data.preview();
        RefreshAll();
        return true;
    }
}
