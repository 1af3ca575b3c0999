namespace QV.Server;

internal readonly record struct Reply(bool Success, byte[] Body);
