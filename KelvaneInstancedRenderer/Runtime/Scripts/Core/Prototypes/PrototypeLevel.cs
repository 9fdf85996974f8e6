namespace Quarnby;

/// <summary>One level of detail, as extraction finds it.</summary>
public readonly record struct PrototypeLevel(
    Mesh? mesh,
    Material?[]? materials,
    ShadowMode shadowMode,
    MotionVectorMode motionVectorMode = MotionVectorMode.Camera
);
