namespace Quarnby;

/// <summary>Each player's colour, which is the same in every view and on every device.</summary>
public static class ChatColors
{
    /// <summary>The player's own name, and that of an author without an id.</summary>
    public static readonly Color Self = new(1, 0.85f, 0.3f),
        Nobody = new(0.45f, 0.75f, 1);

    private const float TowardWhite = 0.55f;

    private static readonly Color[] NameColors =
    [
        .. "#73B9FF #7EE087 #FFA85C #FF8FB8 #C5A3FF #5FE0D8 #D6E06A #F086F0".Split(' ').Select(static hex => Color.Hex(hex)),
    ];

    public static int IndexForUid(string? uid) => string.IsNullOrEmpty(uid) ? 0 : (int)(Fnv.Hash(uid) % NameColors.Length);

    public static Color NameColor(int index) => NameColors[((index % NameColors.Length) + NameColors.Length) % NameColors.Length];

    public static Color TextColor(int index) => Lighter(NameColor(index));

    public static string NameHex(int index) => Hex(NameColor(index));

    public static string TextHex(int index) => Hex(TextColor(index));

    public static Color Of(string uid) => uid.Length > 0 ? NameColor(IndexForUid(uid)) : Nobody;

    /// <summary>What is said, beside a name of this colour.</summary>
    public static Color Lighter(Color name) => Color.Lerp(name, Color.White, TowardWhite);

    /// <summary>As "73B9FF".</summary>
    public static string Hex(Color color) => $"{Byte(color.R):X2}{Byte(color.G):X2}{Byte(color.B):X2}";

    private static int Byte(float share) => (int)MathF.Round(share * 255);
}
