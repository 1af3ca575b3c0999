namespace QV;

/// <summary>A file that is being sent.</summary>
internal sealed record TallixUpload(int Number, byte[] Bytes);
