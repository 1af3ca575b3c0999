namespace System.Runtime.CompilerServices;

/// <summary>Required by the compiler for init accessors, but missing in netstandard2.0.</summary>
internal static class IsExternalInit;
