namespace Vantorial.Schema.Generator;

internal enum StructKind { Struct, Union, Exception }
