namespace Quarnby;

/// <summary>Lets small and medium props vanish beyond a sphere around the camera.</summary>
public sealed class PropsCullingDistance : Component
{
    public const float UsualSmallDistance = 120;
    public const float UsualMediumDistance = 250;

    public string smallPropsLayer = "PropsSmall";
    public float smallPropsDistance = UsualSmallDistance;
    public string mediumPropsLayer = "PropsMedium";
    public float mediumPropsDistance = UsualMediumDistance;

    /// <summary>None takes the one on this node.</summary>
    public Camera? camera;

    protected override void Activated() => Apply();

    public void Apply()
    {
        if ((camera.Live ?? Get<Camera>()) is not { } target)
        {
            Log.Warning("[PropsCulling] Camera not found, culling not applied", this);
            return;
        }
        Span<float> distances = stackalloc float[32];
        if (
            !(
                TrySetLayerDistance(distances, smallPropsLayer, smallPropsDistance)
                | TrySetLayerDistance(distances, mediumPropsLayer, mediumPropsDistance)
            )
        )
        {
            Log.Warning(
                "[PropsCulling] No valid layers found (PropsSmall/PropsMedium). Run Quarnby → Scene Optimizer → Create Layers",
                this
            );
            return;
        }
        for (var layer = 0; layer < distances.Length; layer++)
            target.SetLayerReach(layer, distances[layer]);
        Log.Info(
            $"[PropsCulling] Applied: {smallPropsLayer}={smallPropsDistance}m, {mediumPropsLayer}={mediumPropsDistance}m, spherical=True"
        );
    }

    public static bool TrySetLayerDistance(Span<float> distances, string layerName, float distance)
    {
        if (distance <= 0 || layerName.Length == 0)
            return false;
        for (var layer = 0; layer < distances.Length; layer++)
        {
            if (Layers.NameOf(layer) != layerName)
                continue;
            distances[layer] = distance;
            return true;
        }
        Log.Warning($"[PropsCulling] Layer '{layerName}' does not exist, skipped");
        return false;
    }
}
