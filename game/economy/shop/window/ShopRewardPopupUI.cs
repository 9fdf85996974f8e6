/*
 * Fills a small window with art, title and lines, turns the rays behind them and starts the keys
 * at the button that closes it.
 */
namespace Quarnby;

/// <summary>Shows what a purchase or a gift has brought.</summary>
public sealed class ShopRewardPopupUI : WindowPanel
{
    public Image artImage = null!;
    public Rectangle rays = null!;
    public Label linesText = null!;
    public float showDuration = 0.28f;
    public float raysTurnSeconds = 14;

    public Label titleText => window.title;
    public Button okButton => closeButton;

    /// <summary>
    /// With a showDuration of 0.28 it fades in over 0.168 seconds, and goes at once.
    /// </summary>
    protected override WindowFade Fade => new(In: 0.6f * showDuration, Out: 0);

    public void Show(Sprite? art, string? title, string? lines)
    {
        artImage.ShowOrHide(art);
        // A gift should bring its own title, as the default speaks of a completed purchase.
        titleText.Text = string.IsNullOrEmpty(title) ? Loc.GetOr("shop3_reward_title", "ПОКУПКА ЗАВЕРШЕНА") : title;
        linesText.Text = lines ?? "";
        ShowWindow();
        rays.Spin(raysTurnSeconds);
        StartKeysAt(okButton);
    }

    public void Hide() => Close();
}
