/*
 * Runs one clock for animated fades and derives each prototype's place in its own fade from it.
 * SystemUpdate calls RebuildAnimatedPoolList and then UpdateCrossfadeCycles once a cycle, and each
 * sends its result to a GPU buffer. The pool list is rebuilt only when its dirty flag is set,
 * whereas the states are worked out anew in every cycle. ResetFadeStatesForPrototype stands apart
 * from the clock and works on the fade states of slots.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

// The clock of animated fades between levels of detail, and the pools whose slots have such fades.
public sealed partial class KelvaneRenderer
{
    /// <summary>
    /// Floor of the divisor in AdvanceCycle: a signature whose fade lasts 0 counts as 0.001, so
    /// there is no division by zero.
    /// </summary>
    private const float kShortestFade = 0.001f;

    private readonly List<int> _animatedCrossfadePools = [];
    private readonly GrowingBuffer<int> _animatedPoolBuffer = new(64, "KelvaneIR_AnimatedPools");
    private readonly GrowingBuffer<GPUProtoCrossfadeState> _protoCrossfadeBuffer = new(8, "KelvaneIR_ProtoCrossfade");
    private GPUProtoCrossfadeState[] _protoCrossfadeStates = [];
    private long[] _protoCycleIndex = [];
    private bool _animatedPoolListDirty = true;
    private bool _anyPrototypeBoundary;
    private double _protoFadeElapsed;
    private float _crossfadeTimeScale = 1;

    /// <summary>Never negative; 0 stops the fades.</summary>
    public float CrossfadeTimeScale
    {
        get => _crossfadeTimeScale;
        // NaN fails the comparison as well and becomes 0, so it can't get into the running sum.
        set => _crossfadeTimeScale = value > 0 ? value : 0;
    }

    public float EffectiveCrossfadeTimeScale => _crossfadeTimeScale;

    /// <summary>Makes every view choose anew, without a fade, for all pools of the chunks that hold the prototype.</summary>
    public void ResetFadeStatesForPrototype(int prototypeIndex)
    {
        if (_viewFadeStates.Count == 0 || !IsPrototypeIndex(prototypeIndex))
            return;
        // The reset covers whole pools, so instances of other prototypes in the same chunk lose
        // their fades too.
        foreach (var chunkId in ActiveChunks)
        foreach (var pool in PoolsOf(chunkId))
            if (pool >= 0 && BreakdownOf(chunkId)[prototypeIndex] > 0)
                _stagedFadeResets.StageSlotSetRange(pool * kPoolSize, kPoolSize);
        FlushFadeResets();
    }

    private void RebuildAnimatedPoolList()
    {
        if (!Take(ref _animatedPoolListDirty))
            return;
        _animatedCrossfadePools.Clear();
        foreach (var chunkId in ActiveChunks)
        {
            if (!_chunkHasAnimatedCrossfade[chunkId])
                continue;
            foreach (var pool in PoolsOf(chunkId))
                if (pool >= 0)
                    _animatedCrossfadePools.Add(pool);
        }
        // An empty list isn't sent: the buffer keeps the pools of the last sending, and only the
        // list shows that none are left.
        if (_animatedCrossfadePools.Count > 0)
            _animatedPoolBuffer.Send(CollectionsMarshal.AsSpan(_animatedCrossfadePools));
    }

    private void UpdateCrossfadeCycles()
    {
        _anyPrototypeBoundary = false;
        var count = PrototypeCount;
        if (count == 0)
            return;
        if (_protoCrossfadeStates.Length < count)
        {
            Array.Resize(ref _protoCrossfadeStates, count);
            Array.Resize(ref _protoCycleIndex, count);
        }
        // Time is scaled as it is added, so a new scale changes the pace from here on and doesn't
        // make running fades jump.
        _protoFadeElapsed += (double)_realDeltaTime * _crossfadeTimeScale;
        for (var proto = 0; proto < count; proto++)
            _protoCrossfadeStates[proto] = _renderSignatures[proto] is { animateCrossFading: true } signature
                ? AdvanceCycle(proto, Math.Max(kShortestFade, signature.lodFadeDuration))
                : default;

        var before = _protoCrossfadeBuffer.Buffer;
        // Sending may exchange the buffer for another one, and bindings made before would still
        // point to the old one.
        if (_protoCrossfadeBuffer.Send(_protoCrossfadeStates.AsSpan(0, count)) != before)
            InvalidateBufferBindings();
    }

    private GPUProtoCrossfadeState AdvanceCycle(int proto, float duration)
    {
        // With 1.3 elapsed and a duration of 0.5 there are 2.6 cycles: index 2, phase 0.6. It is a
        // boundary if the stored index was another, as 1 from the call before. A long frame that
        // skips several cycles still gives one boundary.
        var cycles = _protoFadeElapsed / duration;
        var cycle = (long)cycles;
        var isBoundary = cycle != _protoCycleIndex[proto];
        _protoCycleIndex[proto] = cycle;
        _anyPrototypeBoundary |= isBoundary;
        return new((float)(cycles - cycle), isBoundary ? 1 : 0);
    }

    private void ShutdownCrossfades()
    {
        _animatedCrossfadePools.Clear();
        _animatedPoolBuffer.Dispose();
        _protoCrossfadeBuffer.Dispose();
        (_protoCrossfadeStates, _protoCycleIndex) = ([], []);
        _animatedPoolListDirty = true;
        (_protoFadeElapsed, _crossfadeTimeScale) = (0, 1);
    }
}
