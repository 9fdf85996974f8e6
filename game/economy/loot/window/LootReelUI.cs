/*
 * Moves a row of loot tiles past a fixed marker so that it comes to rest on a winner chosen
 * beforehand. Prepare must come first: it makes the tiles, fills them at random, writes the winner
 * over one of them and sets the track at the start. PlayRoutine then slides the track to that same
 * tile, wobbles and settles. Both find the tile through WinningTile, so the index and tile count
 * mustn't change between the two calls.
 */
namespace Quarnby;

/// <summary>A strip of tiles that runs past a marker and stops on what was won. The marker stands at the track's anchor.</summary>
public sealed class LootReelUI : Component
{
    private const int FewestTiles = 8;
    private const float TickInterval = 0.02f,
        WobbleSpeed = 40;

    public Rectangle viewport = null!;
    public Rectangle track = null!;
    public LootTileUI tileTemplate = null!;
    public float tileSize = 200;
    public float spacing = 14;
    public int tileCount = 40;
    public int winnerIndex = 30;
    public int startIndex = 4;
    public float spinDuration = 4.8f;
    public float stopPause = 0.5f;
    public float jitterAmplitude = 6;
    public float nearMissChance = 0.7f;
    public float tickVolume = 0.6f;

    private readonly List<LootTileUI> _tiles = new(48);
    private bool _skipRequested;

    public bool IsSpinning { get; private set; }
    public float Step => tileSize + spacing;

    /// <summary>
    /// Keeps a neighbour on each side of the winner, which PlaceNearMiss relies on. With 40 tiles
    /// the index may run from 1 to 38. Below three tiles the upper bound would drop under the lower
    /// and Clamp would throw, so MakeTiles has to run first.
    /// </summary>
    private int WinningTile => Math.Clamp(winnerIndex, 1, _tiles.Count - 2);

    /// <summary>A short run-up, and a long slowing down.</summary>
    public static float Ease(float u) => (0.25f * u * u * (3 - (2 * u))) + (0.75f * (1 - MathF.Pow(1 - u, 3)));

    /// <summary>
    /// Tiles stand at Step times their index, so the track moves left by that amount to bring one
    /// under the marker. With a step of 214, tile 30 needs -6420.
    /// </summary>
    public float OffsetForIndex(int index) => -Step * index;

    /// <summary>Fills the strip for one spin, and puts it at the start.</summary>
    public void Prepare(LootContainerData? container, LootItemDef? winner, LootRarity winnerRarity)
    {
        MakeTiles();
        var items = container?.items ?? [];
        foreach (var tile in _tiles)
        {
            // An empty or missing container leaves no fillers, and the winner then stands on every
            // tile.
            var filler = items.Length > 0 ? Chance.Pick(items) : null;
            tile.Set(filler ?? winner, filler?.rarity ?? winnerRarity);
        }
        // Written after the fillers, which would otherwise overwrite it. The near miss follows and
        // touches only a neighbour.
        _tiles[WinningTile].Set(winner, winnerRarity);
        if (!LootRarityUtil.IsPityTier(winnerRarity))
            PlaceNearMiss(Array.FindAll(items, static item => LootRarityUtil.IsPityTier(item.rarity)));
        MoveTo(OffsetForIndex(startIndex));
    }

    /// <param name="onTick">For each tile that comes under the marker.</param>
    public IEnumerator<Wait> PlayRoutine(Action? onTick)
    {
        (IsSpinning, _skipRequested) = (true, false);
        // With the preset values the track runs from -856 to -6420. Halfway through the time it
        // has passed 0.78125 of the 26 tiles, so it stands at about tile 24.3.
        var (from, to) = (OffsetForIndex(startIndex), OffsetForIndex(WinningTile));
        var lastTick = startIndex;
        for (var time = 0f; time < spinDuration && !_skipRequested; )
        {
            time += Time.RealDelta;
            // The last frame usually overshoots the duration, so progress is capped at 1 and the
            // strip doesn't run beyond the winner.
            MoveTo(Maths.Lerp(from, to, Ease(Math.Min(1, time / spinDuration))));
            // The nearest tile is worked out from the position. Several tiles passing within one
            // frame give a single tick.
            if ((int)MathF.Round(-track.Position.X / Step) is var atMarker && atMarker != lastTick)
            {
                lastTick = atMarker;
                GameSfx.Play2D("ui_counter_tick", tickVolume, TickInterval);
                onTick?.Invoke();
            }
            yield return Wait.Frame;
        }
        // After a skip the strip jumps straight to the winner and settles for half as long, 0.25
        // instead of 0.5 seconds.
        var settleTime = _skipRequested ? stopPause / 2 : stopPause;
        for (var time = 0f; time < settleTime; )
        {
            time += Time.RealDelta;
            // The swing dies away in a straight line: with an amplitude of 6 it can reach at most
            // 3 halfway through the pause.
            MoveTo(to + (MathF.Sin(WobbleSpeed * time) * jitterAmplitude * Math.Max(0, 1 - (time / settleTime))));
            yield return Wait.Frame;
        }
        MoveTo(to);
        IsSpinning = false;
    }

    /// <summary>
    /// Counts only during a spin and can't be withdrawn by a second call. PlayRoutine clears it at
    /// the start, so an old request doesn't cut the next spin short.
    /// </summary>
    public void RequestSkip() => _skipRequested |= IsSpinning;

    /// <summary>The strip stays where it is.</summary>
    public void StopImmediately() => (IsSpinning, _skipRequested) = (false, false);

    private void MakeTiles()
    {
        tileTemplate.Node.IsActive = false;
        // Adds only the tiles that are lacking, so later spins reuse the strip. Tiles made earlier
        // keep their size and place even if those settings change.
        while (_tiles.Count < Math.Max(tileCount, FewestTiles))
        {
            var tile = tileTemplate.Node.Copy(track.Node);
            tile.Name = $"Tile_{_tiles.Count}";
            tile.Rect.PlaceAt(Anchor.Centre, Step * _tiles.Count);
            tile.Rect.ExtraSize = new(tileSize);
            tile.IsActive = true;
            _tiles.Add(tile.Get<LootTileUI>()!);
        }
    }

    private void PlaceNearMiss(LootItemDef[] pityPool)
    {
        if (pityPool.Length == 0 || !Chance.Of(nearMissChance))
            return;
        // Stays within the list because WinningTile is never the first or last tile.
        var neighbour = _tiles[WinningTile + (Chance.Range(0, 2) == 0 ? -1 : 1)];
        var item = Chance.Pick(pityPool);
        neighbour.Set(item, item.rarity);
    }

    private void MoveTo(float x) => track.Position = new(x, 0);
}
