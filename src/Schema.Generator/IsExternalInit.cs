namespace System.Runtime.CompilerServices;

/// <summary>The compiler asks for it; the library that generators run on is too old to have it.</summary>
internal static class IsExternalInit;
