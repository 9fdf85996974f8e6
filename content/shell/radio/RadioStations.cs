/*
 * Turns a fixed programme of titles and clip names into radio tracks, pairing each title with the
 * clip that the sound library finds under its name.
 */
namespace Quarnby.Content;

/// <summary>What every radio plays, in this order. The scores are in "sounds.json" beside this file.</summary>
internal static class RadioStations
{
    private static readonly (string Name, string Clip)[] Programme =
    [
        ("Oil Road FM · The First Barrel", "radio_oil_road"),
        ("Oil Road FM · Nodding Donkey Swing", "radio_nodding_donkey"),
        ("Oil Road FM · Uncle's Porch", "radio_uncles_porch"),
        ("Night Port · Harbour Lights Out", "radio_night_port"),
        ("Night Port · Slow Tanker", "radio_slow_tanker"),
        ("Night Port · Rain on the Quay", "radio_rain_on_the_quay"),
        ("Steppe Wave · Feather Grass", "radio_feather_grass"),
        ("Steppe Wave · Two Horses", "radio_two_horses"),
        ("Steppe Wave · Road to the Sea", "radio_road_to_the_sea"),
    ];

    public static RadioTrack[] Tracks()
    {
        var sounds = Resources.Load<SoundLibrary>("Sounds");
        // The order of Programme is kept. Without a sound library each track still has its title,
        // with null for its clip, so the list has the same length either way.
        return [.. Programme.Select(piece => new RadioTrack(piece.Name, sounds?.Find(piece.Clip)))];
    }
}
