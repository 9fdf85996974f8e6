/*
 * Runs the query for one position per index and writes only that index's result, so batches never
 * overwrite each other.
 */
namespace Quarnby;

public readonly record struct KelvaneProbeQueryJob(
    Func<Vector3, Harmonics> lightProbesQuery,
    Vector3[] queryPositions,
    Harmonics[] probesSphericalHarmonics
) : IJobFor
{
    public const int kProbesPerBatch = 8;

    public void Execute(int index) => probesSphericalHarmonics[index] = lightProbesQuery(queryPositions[index]);
}
