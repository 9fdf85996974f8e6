namespace Quarnby.Engine;

internal sealed class Painter
{
    public void Paint(Image image) { }
    public void Paint(Label label) { }
}
internal sealed class QuadList;
