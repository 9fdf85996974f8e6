namespace Quarnby;

/// <summary>The way into the port's windows, and what their cards share.</summary>
public static class PortUI
{
    /// <summary>A video is offered only for a longer wait.</summary>
    public const long AdSkipMinSeconds = 45;

    [Pending]
    public static bool HasPortPanel => false;

    [Pending]
    public static bool OpenPort() => false;

    [Pending]
    public static void ClosePort() { }

    /// <summary>The minutes go on beyond 59.</summary>
    public static string FormatTimer(long seconds) => seconds < 0 ? FormatTimer(0) : $"{seconds / 60:00}:{seconds % 60:00}";

    public static void SetActive(Node? node, bool isActive) => node.Live?.IsActive = isActive;

    public static void SetIcon(Image? image, Sprite? sprite) => image?.ShowOrHide(sprite);

    public static void SetFlag(Image? image, Sprite? sprite)
    {
        SetIcon(image, sprite);
        SetActive(image?.Node, sprite is not null);
    }

    public static Sprite? GoodIcon(TradeGoodData? good) => good is null ? null : good.icon ?? ResourcePictures.Of(good.resourceType);
}
