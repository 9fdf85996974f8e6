namespace Quarnby.Content;

internal static class InstancedRendererSettings
{
    [Resource(KelvaneInstancedRendererConfig.ResourceName)]
    private static KelvaneInstancedRendererConfig Make() =>
        new()
        {
            cullingShader = KelvanePrograms.Culling,
            uploadShader = KelvanePrograms.Upload,
            occlusionShader = KelvanePrograms.Occlusion,
            TextureGrassShader = KelvanePrograms.TextureGrass,
            enablePerInstanceColor = true,
            enableAutoCompaction = true,
            terrainSkipThrottleOnStart = true,
            shadowCasterOcclusion = false,
            allowTextureGrass = true,
            layerReach =
            {
                ["PropsSmall"] = PropsCullingDistance.UsualSmallDistance,
                ["PropsMedium"] = PropsCullingDistance.UsualMediumDistance,
            },
        };
}
