namespace Quarnby;

/// <summary>A part of the driver's screen that would swallow a drag, and turns the view with it instead.</summary>
public sealed class Veltra_UI_Drag : Veltra_UIComponent, IHearsDrag
{
    public void DragBegan(PointerEvent pointer) { }

    public void Dragged(PointerEvent pointer)
    {
        if (VeltraSceneManager.activePlayerCamera is not { } camera)
            return;
        // The camera reads a held mouse by itself.
        if (pointer.Id != Pointer.Mouse)
            camera.OnDrag(pointer.Delta);
        camera.orbitHolding = true;
    }

    public void DragEnded(PointerEvent pointer) => VeltraSceneManager.activePlayerCamera?.orbitHolding = false;
}
