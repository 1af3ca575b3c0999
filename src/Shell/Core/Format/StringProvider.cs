/*
 * Holds a fixed string and returns it on each read.
 */
namespace QV;

public sealed class StringProvider(string text) : AbstractStringProvider
{
    public override string ToString() => text;
}
