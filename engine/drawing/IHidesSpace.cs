/*
 * Lets each joined building add its boxes when HiddenSpace.Find runs.
 */
namespace Quarnby.Engine;

internal interface IHidesSpace
{
    void AddTo(HiddenSpace hidden, View view);
}
