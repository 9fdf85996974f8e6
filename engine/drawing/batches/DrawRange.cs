namespace Quarnby.Engine;

/// <summary>A run of indirect commands that are shown to the same views.</summary>
public readonly record struct DrawRange(
    int First,
    int Count,
    int Layer,
    uint RenderingLayerMask,
    MotionVectorMode Motion,
    ShadowMode Shadows,
    bool ReceivesShadows
);
