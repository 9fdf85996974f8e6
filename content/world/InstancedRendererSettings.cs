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
            // The world has about 500. Making room for more in the middle of a drive would be felt.
            initialChunkCount = 1024,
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
