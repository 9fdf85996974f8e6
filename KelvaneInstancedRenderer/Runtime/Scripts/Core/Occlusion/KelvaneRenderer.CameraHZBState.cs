namespace Quarnby;

public sealed partial class KelvaneRenderer
{
    /// <summary>A camera's depth pyramid. The first level lies at the foot of the atlas, and the others side by side above it.</summary>
    public sealed class CameraHZBState : IDisposable
    {
        public const int Levels = 8;

        public GraphicsPicture? hzbAtlas;
        public int atlasWidth,
            atlasHeight;
        public int topMipWidth,
            topMipHeight;
        public Vector2 depthSizeInOccluderPixels;
        public int mipCount;

        /// <summary>x, y, width and height of each level.</summary>
        public readonly int[] mipBoundsFlat = new int[Levels * 4];

        /// <summary>The atlas holds a finished pyramid.</summary>
        public bool hzbValid;

        /// <summary>The view that it was built from.</summary>
        public KelvaneHZBBridge.HZBCameraData prevView;
        public bool prevDataValid;
        public uint lastSeenFrame;

        public void Invalidate() => hzbValid = prevDataValid = false;

        public void Dispose()
        {
            hzbAtlas?.Dispose();
            hzbAtlas = null;
            Invalidate();
        }
    }
}
