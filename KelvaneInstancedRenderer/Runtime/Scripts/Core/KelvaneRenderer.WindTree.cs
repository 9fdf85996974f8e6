/*
 * Gives each prototype that has a wind renderer id a slot, and refreshes the wind of all taken
 * slots once a cycle. TakeWindTreeSlot reuses a freed slot before it adds one, and
 * UnregisterWindTreeProto empties a slot before giving it back. The arrays by slot grow together
 * with _windTreeSlotHWM, which falls only at shutdown. UpdateWindTreeWind then writes the whole of
 * _windBuffer into the matrix buffer.
 */
namespace Quarnby;

// Prototypes that take wind have a slot each at the end of the matrix buffer: this frame's parameters, then the last frame's.
public sealed partial class KelvaneRenderer
{
    private const int kWindVectors = KelvaneWindTreeWindBridge.kVectors;

    private readonly Stack<int> _freeWindTreeSlots = [];
    private int _windTreeSlotHWM;

    /// <summary>By prototype; −1 = takes no wind.</summary>
    private int[] _protoWindTreeSlotIndex = [];

    /// <summary>By slot; 0 = free.</summary>
    private int[] _windTreeRendererIds = [];
    private Vector4[] _windBuffer = [];

    /// <summary>
    /// Takes slots for prototypes that are already registered. Unlike RegisterWindTreeProto it
    /// doesn't enlarge the matrix buffer.
    /// </summary>
    private void InitWindTreeState()
    {
        for (var proto = 0; proto < PrototypeCount; proto++)
            TakeWindTreeSlot(proto);
    }

    private void ShutdownWindTreeState()
    {
        _freeWindTreeSlots.Clear();
        _windTreeSlotHWM = 0;
        _protoWindTreeSlotIndex = [];
        _windTreeRendererIds = [];
        _windBuffer = [];
    }

    private void RegisterWindTreeProto(int protoIndex)
    {
        TakeWindTreeSlot(protoIndex);
        // A reused slot leaves the mark as it was, so the matrix buffer is moved only when there
        // are more slots than it has room for.
        if (_windTreeSlotHWM <= _matrixLayout.WindSlots)
            return;
        var layout = _matrixLayout with { WindSlots = _windTreeSlotHWM };
        MoveMatrixBuffer(new(layout.Words, sizeof(uint), kMatrixBufferName), layout);
    }

    private void TakeWindTreeSlot(int protoIndex)
    {
        var rendererId = _renderSignatures[protoIndex]?.windTreeRendererID ?? 0;
        if (rendererId == 0)
            return;
        // New entries are filled with −1, as 0 would be a real slot.
        EnsureProtoWindTreeSlotIndexCapacity(PrototypeCount);
        if (!_freeWindTreeSlots.TryPop(out var slot))
        {
            slot = _windTreeSlotHWM++;
            Array.Resize(ref _windTreeRendererIds, _windTreeSlotHWM);
            // A slot takes 2 × 16 = 32 vectors, so three slots need 96 and slot 2 begins at 64.
            Array.Resize(ref _windBuffer, _windTreeSlotHWM * 2 * kWindVectors);
        }
        _protoWindTreeSlotIndex[protoIndex] = slot;
        _windTreeRendererIds[slot] = rendererId;
    }

    private void UnregisterWindTreeProto(int protoIndex)
    {
        // The array grows only when a slot is taken, so an index beyond its end belongs to a
        // prototype without wind.
        var slot = protoIndex < _protoWindTreeSlotIndex.Length ? _protoWindTreeSlotIndex[protoIndex] : -1;
        if (slot < 0)
            return;
        RemoveWindTreeBatch(slot);
        _windTreeRendererIds[slot] = 0;
        // Otherwise the next owner would begin with the wind of this one as its last frame's.
        WindOf(slot).Clear();
        _protoWindTreeSlotIndex[protoIndex] = -1;
        _freeWindTreeSlots.Push(slot);
    }

    private void EnsureProtoWindTreeSlotIndexCapacity(int needed)
    {
        if (_protoWindTreeSlotIndex.Length < needed)
            KelvaneHelpers.Resize(ref _protoWindTreeSlotIndex, needed, -1);
    }

    private void UpdateWindTreeWind()
    {
        if (_windTreeSlotHWM == 0)
            return;
        for (var slot = 0; slot < _windTreeSlotHWM; slot++)
        {
            if (_windTreeRendererIds[slot] == 0)
                continue;
            var wind = WindOf(slot);
            // Must come before the new wind is computed, which overwrites the first half. In a
            // fresh slot this copies zeros.
            wind[..kWindVectors].CopyTo(wind[kWindVectors..]);
            KelvaneWindTreeWindBridge.ComputeWindParams(wind[..kWindVectors]);
        }
        _matrixBuffer?.Write<Vector4>(_matrixLayout.Wind / 16, _windBuffer);
    }

    private Span<Vector4> WindOf(int slot) => _windBuffer.AsSpan(slot * 2 * kWindVectors, 2 * kWindVectors);
}
