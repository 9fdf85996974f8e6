/*
 * Carries a camera's eye, subject and projection from a culling context to the compute kernels. Of
 * reduces the field of view to a tangent, screenRatioScale turns that or the orthographic size
 * into one factor, and SetOn hands the results to a program.
 */
namespace Quarnby;

/// <summary>What levels of detail are chosen by.</summary>
public readonly record struct LodView(Vector3 cameraPosition, float cameraHalfFOV, bool isOrthographic, float orthoSize, float lodBias)
{
    /// <inheritdoc cref="Camera.Subject"/>
    public Vector3 subject { get; init; } = cameraPosition;

    /// <summary>Makes a share of the picture's height out of metres, at one metre's distance.</summary>
    public float screenRatioScale
    {
        get
        {
            // With a half of 0.5 and a bias of 1 the scale is 1. A half that isn't positive gives
            // 0, which avoids the division.
            var half = isOrthographic ? orthoSize : cameraHalfFOV;
            return half > 0 ? lodBias / (2 * half) : 0;
        }
    }

    /// <summary>
    /// cameraHalfFOV receives a tangent, not an angle: 90 degrees gives about 1.
    /// </summary>
    public static LodView Of(CullingContext view, float perCameraLodBias) =>
        new(
            view.Eye,
            view.FieldOfView > 0 ? MathF.Tan(view.FieldOfView * Maths.ToRadians / 2) : 0.5f,
            view.IsOrthographic,
            view.OrthographicSize,
            GraphicsSettings.DetailBias * perCameraLodBias
        )
        {
            subject = view.Subject,
        };

    public void SetOn(ComputeProgram program)
    {
        program.Set("_CameraPosition", new Vector4(cameraPosition, 0));
        program.Set("_CameraSubject", new Vector4(subject, 0));
        program.Set("_ScreenRatioScale", screenRatioScale);
        program.Set("_IsOrthographic", isOrthographic);
    }
}
