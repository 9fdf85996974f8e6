namespace Quarnby.Engine;

/// <summary>Some bars of a song, with "|" between them. What stands in a bar shares its time evenly.</summary>
internal sealed class SongPart
{
    /// <summary>"G | Em7 | C D7".</summary>
    public required string Chords { get; init; }

    /// <summary>"B4 - D5 . | …": a dash holds the last note, a dot is a rest.</summary>
    public string Tune { get; init; } = "";

    public int Bars => Chords.Count(static c => c == '|') + 1;
}
