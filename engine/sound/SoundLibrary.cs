/*
 * Turns books of recipes into clips that can be found by name at once, while their samples are
 * rendered later through the functions they carry. The constructor fills both collections, and
 * nothing changes them afterwards, so the threads read them without a lock. Prepare starts a
 * thread that tries the cache first; if that fails, helpers render the effects, and the result is
 * kept for the next start. Music and songs stay out of the list of effects, and so out of the
 * cache.
 */
using System.Diagnostics;

namespace Quarnby.Engine;

/// <summary>All sounds of some files of recipes by their names. Their samples are made beside the game, once somebody can hear them.</summary>
public sealed class SoundLibrary
{
    private readonly Dictionary<string, SoundClip> _byName = new(StringComparer.Ordinal);
    private readonly List<SoundClip> _effects = [];
    private readonly IReadOnlyList<ContentFile> _recipes;

    public IReadOnlyCollection<SoundClip> Clips => _byName.Values;

    /// <summary>The layers of engines, by kind: "petrol", with a red line at 7000, and "diesel", at 2600.</summary>
    public IReadOnlyDictionary<string, EngineLayer[]> Engines { get; }

    public SoundLibrary(params IReadOnlyList<ContentFile> recipes)
    {
        _recipes = recipes;
        var book = SoundBook.Read(recipes);
        Engines = book.Engines;
        var clips = new ClipSynth(book);
        foreach (var (name, recipe) in book.Clips)
        {
            AddEffect(name, recipe, () => Takes(recipe.Takes, take => clips.Render(name, recipe, take)));
            for (var i = 1; i <= recipe.Variants; i++)
            {
                // The function runs long after the loop, which has a single i for all its rounds.
                // Without this copy each variant would render with the last value, 4 where there
                // are 3.
                var variant = i;
                AddEffect($"{name}_{variant:00}", recipe, () => [clips.Render(name, recipe, variant)]);
            }
        }
        var music = new MusicSynth(book);
        foreach (var (name, recipe) in book.Music)
            _byName[name] = new SoundClip(name, recipe.Length, 2, 1, () => [music.Render(name, recipe)]) { Bus = SoundBus.Music };
        var songs = new SongSynth(book);
        foreach (var (name, recipe) in book.Songs)
            _byName[name] = new SoundClip(name, recipe.Length, 2, 1, () => [songs.Render(name, recipe)]) { Bus = SoundBus.Music };
    }

    /// <summary>
    /// Null for an unknown name; upper and lower case differ.
    /// </summary>
    public SoundClip? Find(string name) => _byName.GetValueOrDefault(name);

    /// <summary>Makes all effects on the cores that are free, or fetches them from the last run; music waits until it is played.</summary>
    public void Prepare()
    {
        var cache = new SoundCache(_recipes);
        new Thread(() => Prepare(cache))
        {
            Name = "Sounds",
            IsBackground = true,
            Priority = ThreadPriority.BelowNormal,
        }.Start();
    }

    private void Prepare(SoundCache cache)
    {
        if (cache.Fill(_byName))
            return;
        var start = Stopwatch.GetTimestamp();
        // Increment returns the new value, so the first helper gets 0, and no index is given out
        // twice.
        var next = -1;
        void Work()
        {
            for (int i; (i = Interlocked.Increment(ref next)) < _effects.Count; )
                _effects[i].Render();
        }
        // Leaves one core to the game: 7 helpers on 8 cores, but still one on a single core.
        var helpers = new Thread[Math.Max(1, Environment.ProcessorCount - 1)];
        for (var i = 0; i < helpers.Length; i++)
        {
            helpers[i] = new Thread(Work)
            {
                Name = "Sounds",
                IsBackground = true,
                Priority = ThreadPriority.BelowNormal,
            };
            helpers[i].Start();
        }
        foreach (var helper in helpers)
            helper.Join();
        // Render logs a failure and leaves the takes null. Then nothing is kept, and the next
        // start tries again.
        if (_effects.TrueForAll(static e => e.Takes is not null))
            cache.Keep(_effects);
        Log.Info($"[Sound] {_effects.Count} sounds made in {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s.");
    }

    private void AddEffect(string name, ClipRecipe recipe, Func<short[][]> render)
    {
        // Reach and Vary need at least two entries each, or building the library fails here.
        var clip = new SoundClip(name, recipe.Length, 1, recipe.Takes, render)
        {
            Bus = SoundBus.Named(recipe.Bus),
            Reach = (recipe.Reach[0], recipe.Reach[1]),
            PitchSpread = recipe.Vary[0],
            LevelSpread = recipe.Vary[1],
            Ducks = recipe.Ducks,
        };
        _byName[name] = clip;
        _effects.Add(clip);
    }

    private static short[][] Takes(int count, Func<int, short[]> render)
    {
        var takes = new short[count][];
        for (var i = 0; i < count; i++)
            takes[i] = render(i);
        return takes;
    }
}
