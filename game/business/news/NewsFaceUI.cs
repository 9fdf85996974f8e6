namespace Quarnby;

/// <summary>What a row of the news and their toast both show of an item. One about a rival wears his picture and colour.</summary>
public sealed class NewsFaceUI : Widget
{
    public Image iconImage = null!;
    public Image accentStripe = null!;
    public Label titleText = null!;
    public Label bodyText = null!;
    public bool preferAvatarOverLogo = true;

    public void Show(NewsItem item, Func<string?, Sprite?> iconResolver)
    {
        titleText.Text = item.title;
        bodyText.Text = item.body;
        bodyText.Node.IsActive = !string.IsNullOrEmpty(item.body);

        var rival = RivalOf(item);
        var picture = preferAvatarOverLogo ? rival?.ceoAvatar ?? rival?.logoSprite : rival?.logoSprite ?? rival?.ceoAvatar;
        iconImage.Sprite = picture ?? iconResolver(item.iconKey);
        iconImage.IsEnabled = iconImage.Sprite is not null;
        accentStripe.Color = rival?.brandColor ?? Color.TryHex(item.accentHex) ?? NewsColorPalette.GetCategoryColor(item.Category);
    }

    private static CompetitorProfile? RivalOf(NewsItem item) =>
        !string.IsNullOrEmpty(item.sourceId) && CompetitorRegistry.Instance is { } rivals
            ? rivals.GetById(item.sourceId) ?? rivals.GetByCompanyName(item.sourceId)
            : null;
}
