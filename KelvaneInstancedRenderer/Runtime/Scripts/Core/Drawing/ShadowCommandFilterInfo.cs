namespace Quarnby;

/// <summary>What decides whether a view needs a command. A camera's commands go by the prototype alone.</summary>
public readonly record struct ShadowCommandFilterInfo(
    int cascadeIndex,
    int fadeState,
    int protoMaxCascades,
    int protoIndex,
    int lodLevel = 0
);
