using System.Text.Json;

namespace Quarnby.Engine;

/// <summary>All recipes of the game's sounds, as they stand in their file. Times are seconds, levels decibels.</summary>
internal sealed class SoundBook
{
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
    };

    public required Dictionary<string, MaterialRecipe> Materials { get; init; }
    public required Dictionary<string, InstrumentRecipe> Instruments { get; init; }
    public required Dictionary<string, RoomRecipe> Rooms { get; init; }
    public required Dictionary<string, EngineLayer[]> Engines { get; init; }
    public required Dictionary<string, ClipRecipe> Clips { get; init; }
    public required Dictionary<string, MusicRecipe> Music { get; init; }

    public static SoundBook Read(string json) => JsonSerializer.Deserialize<SoundBook>(json, Options)!;
}
