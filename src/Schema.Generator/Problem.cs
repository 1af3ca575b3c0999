namespace Vantorial.Schema.Generator;

internal sealed record Problem(int Line, string Message);
