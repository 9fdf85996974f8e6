/*
 * Shows one emote in its place on the wheel and passes its clicks on. Bind fills or empties the
 * place and keeps the emote in Data; a click raises OnClicked with the slot itself, and the
 * listener reads Data to learn what was chosen. Whether that plays or buys is decided by the
 * listener.
 */
using System.Globalization;

namespace Quarnby;

/// <summary>One emote on the wheel.</summary>
public sealed class EmoteSlotUI : Widget
{
    public Button button = null!;
    public Image iconImage = null!;
    public Label nameText = null!;
    public Node priceRoot = null!;
    public Label priceText = null!;
    public AlphaGroup contentGroup = null!;
    public float lockedAlpha = 0.55f;

    public Signal<EmoteSlotUI> OnClicked { get; } = new();

    public EmoteData? Data { get; private set; }

    protected override void Prepare() => Listen(button.Clicked, () => OnClicked.Raise(this));

    public void Bind(EmoteData? data, bool owned)
    {
        Data = data;
        Node.IsActive = data is not null;
        if (data is null)
            return;
        iconImage.Sprite = data.icon;
        iconImage.IsEnabled = iconImage.Sprite is not null;
        nameText.Text = data.LocalizedName;
        // The tag needs both: an emote not owned, and a price above 0.
        priceRoot.IsActive = !owned && data.gemPrice > 0;
        priceText.Text = data.gemPrice.ToString(CultureInfo.InvariantCulture);
        contentGroup.Alpha = owned ? 1 : lockedAlpha;
    }

    public void Hide() => Bind(null, owned: false);
}
