/*
 * Gathers the recipes of several JSON files into one book of dictionaries, looked up by name. Read
 * parses each file as a small book of its own and has Join move its entries over, kind by kind.
 * References between recipes aren't checked here, so a wrong name shows only when something looks
 * it up.
 */
using System.Text.Json;

namespace Quarnby.Engine;

/// <summary>All recipes of the game's sounds, as they stand in their files. Times are seconds, levels decibels.</summary>
internal sealed class SoundBook
{
    /// <summary>
    /// Strict, so that a misspelt member or one given twice fails on reading instead of being
    /// silently ignored.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
        AllowTrailingCommas = true,
        AllowDuplicateProperties = false,
    };

    /// <summary>
    /// Starts empty, as do the others, so a file may leave out the kinds it doesn't have.
    /// </summary>
    public Dictionary<string, MaterialRecipe> Materials { get; init; } = [];
    public Dictionary<string, InstrumentRecipe> Instruments { get; init; } = [];
    public Dictionary<string, RoomRecipe> Rooms { get; init; } = [];
    public Dictionary<string, EngineLayer[]> Engines { get; init; } = [];
    public Dictionary<string, ClipRecipe> Clips { get; init; } = [];
    public Dictionary<string, MusicRecipe> Music { get; init; } = [];
    public Dictionary<string, PlayerRecipe> Players { get; init; } = [];
    public Dictionary<string, SongRecipe> Songs { get; init; } = [];

    /// <summary>A recipe may use what any of the files has; a name may stand in only one.</summary>
    public static SoundBook Read(IEnumerable<ContentFile> files)
    {
        var book = new SoundBook();
        foreach (var file in files)
        {
            var part = file.Read<SoundBook>(Options);
            Join(book.Materials, part.Materials);
            Join(book.Instruments, part.Instruments);
            Join(book.Rooms, part.Rooms);
            Join(book.Engines, part.Engines);
            Join(book.Clips, part.Clips);
            Join(book.Music, part.Music);
            Join(book.Players, part.Players);
            Join(book.Songs, part.Songs);
        }
        return book;
    }

    /// <summary>
    /// Names are unique within one kind only: a room and an instrument may share one, but two rooms
    /// stop the reading.
    /// </summary>
    private static void Join<T>(Dictionary<string, T> all, Dictionary<string, T> more)
    {
        foreach (var (name, recipe) in more)
            if (!all.TryAdd(name, recipe))
                throw new InvalidDataException($"Two files of sounds have a recipe \"{name}\".");
    }
}
