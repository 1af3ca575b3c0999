/*
 * Calls the delegate on each read, so the text can change.
 */
namespace QV;

public sealed class FuncStringProvider(Func<string> text) : AbstractStringProvider
{
    public override string ToString() => text();
}
