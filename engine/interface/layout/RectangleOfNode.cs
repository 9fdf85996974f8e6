namespace Quarnby.Engine;

public static class RectangleOfNode
{
    extension(Node node)
    {
        /// <summary>The node's place in the interface; it gets one when it has none.</summary>
        public Rectangle Rect => node.GetOrAdd<Rectangle>();
    }
}
