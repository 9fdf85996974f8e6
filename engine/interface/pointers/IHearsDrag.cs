namespace Quarnby.Engine;

/// <summary>Begins when the pointer has gone a little way; what was pressed then gets no tap.</summary>
public interface IHearsDrag
{
    /// <summary>Off: the drag begins with the first pixel.</summary>
    bool WaitsForThreshold => true;

    void DragBegan(PointerEvent pointer);
    void Dragged(PointerEvent pointer);
    void DragEnded(PointerEvent pointer);
}
