/*
 * Turns such a text into the four bone numbers and byte shares of a SkinWeight. Read collects a
 * share for each named bone, choosing between left and right by the point's place or the given
 * side; Pack then keeps the four largest and scales them to a total of 255.
 */
using System.Globalization;

namespace Quarnby.Engine;

/// <summary>Reads which bones move a point: "Spine:.6,Chest:.4".</summary>
internal static class BoneWeights
{
    /// <param name="side">1 right, −1 left: it completes names of bones that exist on both sides.</param>
    public static SkinWeight Read(string text, Skeleton skeleton, Vector3 at, int side)
    {
        // Room for eight shares, of which a name with ~ takes two; one more throws.
        Span<(int Bone, float Share)> shares = stackalloc (int, float)[8];
        var count = 0;
        foreach (var part in text.Split(','))
        {
            var colon = part.IndexOf(':');
            var name = colon < 0 ? part : part[..colon];
            var share = colon < 0 ? 1 : float.Parse(part.AsSpan(colon + 1), CultureInfo.InvariantCulture);
            if (name[0] == '~')
            {
                // Hems hang between both legs and follow the nearer one.
                var right = Maths.SmoothStep(0, 1, 0.5f + (5.6f * at.X));
                shares[count++] = (skeleton["Right" + name[1..]], share * right);
                shares[count++] = (skeleton["Left" + name[1..]], share * (1 - right));
            }
            else
            {
                // A name that the skeleton knows as it stands wins; otherwise the side goes in
                // front, so "Hand" becomes "RightHand" for side 1.
                var bone = skeleton.Find(name);
                shares[count++] = (bone >= 0 ? bone : skeleton[(side > 0 ? "Right" : "Left") + name], share);
            }
        }
        return Pack(shares[..count]);
    }

    private static SkinWeight Pack(Span<(int Bone, float Share)> shares)
    {
        shares.Sort(static (a, b) => b.Share.CompareTo(a.Share));
        if (shares.Length > 4)
            shares = shares[..4];
        var sum = 0f;
        foreach (var (_, share) in shares)
            sum += share;
        Span<byte> bones = stackalloc byte[4],
            parts = stackalloc byte[4];
        var left = 255;
        // Goes from the smallest share to the largest, which takes whatever rounding left over, so
        // the parts add up to 255: .6 and .4 give 102 to the second and then 153 to the first.
        for (var i = shares.Length - 1; i >= 0; i--)
        {
            bones[i] = (byte)shares[i].Bone;
            parts[i] = i == 0 ? (byte)left : (byte)MathF.Round(shares[i].Share / sum * 255);
            left -= parts[i];
        }
        return new()
        {
            Bone0 = bones[0],
            Bone1 = bones[1],
            Bone2 = bones[2],
            Bone3 = bones[3],
            Share0 = parts[0],
            Share1 = parts[1],
            Share2 = parts[2],
            Share3 = parts[3],
        };
    }
}
