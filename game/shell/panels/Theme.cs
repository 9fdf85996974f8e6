namespace Quarnby;

/// <summary>Colours, sizes and corners of the whole interface. Night is the surface over the world, paper that inside bright windows.</summary>
public static class Theme
{
    // Night.
    public static readonly Color Dim = Color.Black.WithAlpha(0.6f);
    public static readonly Color Panel = Color.Hex("#121721").WithAlpha(0.97f);
    public static readonly Color Header = Color.White.WithAlpha(0.05f);
    public static readonly Color HudRow = Color.Black.WithAlpha(0.72f);
    public static readonly Color HudButton = Color.Black.WithAlpha(0.62f);

    /// <summary>Under what is read at the top right, where the world's signs would else shine through.</summary>
    public static readonly Color HudCard = Color.Black.WithAlpha(0.8f);
    public static readonly Color Card = Color.White.WithAlpha(0.06f);
    public static readonly Color FineLine = Color.White.WithAlpha(0.09f);
    public static readonly Color Line = Color.White.WithAlpha(0.34f);
    public static readonly Color Text = Color.White;
    public static readonly Color Text2 = Color.White.WithAlpha(0.62f);
    public static readonly Color Text2OverWorld = Color.White.WithAlpha(0.78f);
    public static readonly Color TextOff = Color.White.WithAlpha(0.38f);

    // Meanings on night.
    public static readonly Color Neutral = Color.White.WithAlpha(0.12f);
    public static readonly Color Accent = Color.Hex("#298075").WithAlpha(0.95f);
    public static readonly Color Danger = Color.Hex("#9E3333").WithAlpha(0.95f);
    public static readonly Color Gold = Color.Hex("#F2C23D");
    public static readonly Color Progress = Color.Hex("#2FB9A3");
    public static readonly Color Good = Color.Hex("#6FD08C");
    public static readonly Color Warning = Color.Hex("#FF8C1A");
    public static readonly Color CannotPay = Color.Hex("#FF6666");
    public static readonly Color Ending = Color.Hex("#FF7359");
    public static readonly Color Attention = Color.Hex("#E5483B");
    public static readonly Color BarTrack = Color.White.WithAlpha(0.1f);
    public static readonly Color BarTrackOverWorld = Color.White.WithAlpha(0.14f);

    // Paper.
    public static readonly Color Page = Color.Hex("#EAE6DD");
    public static readonly Color PaperCard = Color.Hex("#FBFAF7");
    public static readonly Color Ink = Color.Hex("#1F2633");
    public static readonly Color Ink2 = Color.Hex("#5C5E63");
    public static readonly Color InkGood = Color.Hex("#4D8C38");
    public static readonly Color InkWarning = Color.Hex("#CC7814");
    public static readonly Color InkBad = Color.Hex("#C2332E");
    public static readonly Color Go = Color.Hex("#9ED169");
    public static readonly Color GoldButton = Color.Hex("#FFC94F");
    public static readonly Color Idle = Color.Hex("#D6D4CC");

    /// <summary>The tabs of a window with a bright page; those of a dark one are <see cref="Accent"/> and <see cref="Neutral"/>.</summary>
    public static readonly Color TabOn = Color.Hex("#3E8E5A");
    public static readonly Color TabOff = Color.Hex("#2C3542");

    /// <summary>A shape inside another one has the next smaller corners.</summary>
    public static class Corners
    {
        public const float KeyCap = 8,
            Tile = 12,
            Button = 16,
            Card = 20,
            Window = 28,
            Round = 1000;
    }

    public const float ScreenEdge = 24;

    public static readonly Shadow ButtonShadow = new(3, 8, 0.22f);
    public static readonly Shadow PaperShadow = new(3, 12, 0.16f);
    public static readonly Shadow ToastShadow = new(4, 16, 0.35f);
    public static readonly Shadow WindowShadow = new(24, 60, 0.55f);
    public static readonly Shadow TextShadow = new(1.5f, 2, 0.75f);
}
