/*
 * Folds the cascades, shadow distance and padding of each shadow-casting prototype into one
 * running result: start from a default value, call Add once per prototype, then WriteTo once.
 */
namespace Quarnby;

/// <summary>Sums up the prototypes of a chunk that cast shadows: the chunk reaches as far as the farthest.</summary>
internal struct ChunkShadowCasters
{
    private int maxCascades;
    private float maxDist,
        improperFrustumPadding;
    private bool anyUnlimited,
        anyScene,
        improperFrustumOptIn,
        improperFrustumOptOut;

    public void Add(int cascades, float distance, float padding)
    {
        maxCascades = Math.Max(maxCascades, cascades);
        // The scene marker is tested first, so it is not taken for a distance; otherwise 0 or less
        // means no limit.
        if (distance == KelvaneRenderer.kUseSceneShadowDistance)
            anyScene = true;
        else if (distance <= 0)
            anyUnlimited = true;
        else
            maxDist = Math.Max(maxDist, distance);

        if (padding < 0)
            improperFrustumOptOut = true;
        else
        {
            improperFrustumOptIn = true;
            improperFrustumPadding = float.MaxNumber(improperFrustumPadding, padding);
        }
    }

    public readonly void WriteTo(ref ChunkData chunk)
    {
        chunk.maxShadowCascade = (uint)maxCascades;
        // An unlimited caster outweighs the rest: 50 and 80 give 6400, but 50, 80 and 0 give 0.
        chunk.shadowDistanceSq = anyUnlimited ? 0 : maxDist * maxDist;
        chunk.anyProtoUsesSceneShadowDistance = anyScene && !anyUnlimited;
        chunk.useImproperShadowFrustumCulling = improperFrustumOptIn && !improperFrustumOptOut;
        chunk.improperShadowFrustumPadding = improperFrustumPadding;
    }
}
