namespace Quarnby;

/// <summary>A button of the phone's strip. The phone closes before it acts.</summary>
/// <param name="Applies">Asked while the phone is open; without it the button is always there.</param>
public sealed record StripEntry(string Icon, string TextKey, Action Press, Func<bool>? Applies = null)
{
    /// <summary>What it offers for a video.</summary>
    public RewardedPointId? Video { get; private init; }

    public static StripEntry ForVideoButton(string textKey, RewardedPointId point) =>
        ForHudButton("video", textKey, point.ToString()) with
        {
            Video = point,
        };

    /// <summary>Presses the HUD's button of this name, and is there only while that one can be pressed.</summary>
    public static StripEntry ForHudButton(string icon, string textKey, string buttonName)
    {
        Button? found = null;
        return new(icon, textKey, () => Find()?.Click(), () => Find() is { IsUsable: true });

        Button? Find() => found.Live ?? (found = Scenes.Find<Button>(evenInactive: true, b => b.Node.Name == buttonName));
    }
}
