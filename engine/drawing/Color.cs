using System.Globalization;

namespace Quarnby.Engine;

/// <summary>Red, green, blue and alpha as shown on the screen (sRGB), 0 to 1; lights and glow may go above.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>"#C8452F" or "#C8452F80".</summary>
    public static Color Hex(string hex)
    {
        var value = uint.Parse(hex.AsSpan().TrimStart('#'), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        if (hex.TrimStart('#').Length <= 6)
            value = (value << 8) | 0xFF;
        return new((value >> 24) / 255f, ((value >> 16) & 255) / 255f, ((value >> 8) & 255) / 255f, (value & 255) / 255f);
    }

    /// <summary>For a text from outside: "#" and 3, 4, 6 or 8 digits. Anything else is none.</summary>
    public static Color? TryHex(string? text)
    {
        if (text is not ['#', .. { Length: 3 or 4 or 6 or 8 } digits] || !digits.All(char.IsAsciiHexDigit))
            return null;
        return Hex(digits.Length > 4 ? digits : string.Concat(digits.Select(static digit => new string(digit, 2))));
    }

    /// <summary>RRGGBB, as the tags of a text take it.</summary>
    public string ToHex() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}";

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color a, Color b, float share)
    {
        share = Maths.Clamp01(share);
        return new(a.R + ((b.R - a.R) * share), a.G + ((b.G - a.G) * share), a.B + ((b.B - a.B) * share), a.A + ((b.A - a.A) * share));
    }

    public static Color operator *(Color c, float factor) => new(c.R * factor, c.G * factor, c.B * factor, c.A);

    /// <summary>Light amounts for the renderer, which decodes by squaring.</summary>
    internal Vector3 Linear => new(R * R, G * G, B * B);

    /// <summary>One byte a channel, red lowest.</summary>
    public uint Packed => Byte(R) | (Byte(G) << 8) | (Byte(B) << 16) | (Byte(A) << 24);

    private static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}
