namespace Quarnby;

/// <summary>All emotes. Other players are told an emote's place in it, so new ones only join at the end.</summary>
public sealed class EmoteCatalog
{
    public EmoteData[] emotes = [];

    public static EmoteCatalog? Instance => Resources.Load<EmoteCatalog>("EmoteCatalog");

    public int Count => emotes.Length;

    public EmoteData? GetByIndex(int index) => emotes.ElementAtOrDefault(index);

    public EmoteData? GetById(string? emoteId) => string.IsNullOrEmpty(emoteId) ? null : Array.Find(emotes, e => e.emoteId == emoteId);

    /// <summary>From 1; 0 is no emote.</summary>
    public int NetIndexOf(EmoteData? data) => Array.IndexOf(emotes, data) + 1;

    public EmoteData? GetByNetIndex(byte netIndex) => GetByIndex(netIndex - 1);
}
