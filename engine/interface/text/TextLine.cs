namespace Quarnby.Engine;

/// <summary>A range of letters that stand in one line; width and tallest letter are shares of the font size.</summary>
internal readonly record struct TextLine(int Start, int End, float Width, float Size)
{
    /// <summary>The word at its end was too long for a line, and goes on in the next one.</summary>
    public bool SplitsWord { get; init; }
}
