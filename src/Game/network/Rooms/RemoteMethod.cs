namespace Marchwyn.Network;

using System.ComponentModel.DataAnnotations;
using System.Reflection;

/// <summary>A method that other clients may call, with its reflection data prepared once.</summary>
internal sealed class RemoteMethod
{
    private readonly MethodInvoker invoker;
    private readonly Parameter[] parameters;
    private readonly bool takesMessageInfo;

    public RemoteMethod(MethodInfo method, Sender from)
    {
        From = from;
        invoker = MethodInvoker.Create(method);
        var declared = method.GetParameters();
        takesMessageInfo = declared.LastOrDefault()?.ParameterType == typeof(MessageInfo);
        parameters = Array.ConvertAll(takesMessageInfo ? declared[..^1] : declared, static info => new Parameter(info));
    }

    public Sender From { get; }

    public bool Accepts(object?[] arguments)
    {
        if (arguments.Length != parameters.Length)
            return false;
        for (int i = 0; i < parameters.Length; i++)
        {
            if (!parameters[i].Accepts(arguments[i]))
                return false;
        }
        return true;
    }

    public void Invoke(object target, object?[] arguments, in MessageInfo info) =>
        invoker.Invoke(target, new Span<object?>(takesMessageInfo ? [.. arguments, info] : arguments));

    private sealed class Parameter(ParameterInfo info)
    {
        private readonly Type type = info.ParameterType;
        private readonly bool isNullable =
            new NullabilityInfoContext().Create(info).WriteState == NullabilityState.Nullable;
        private readonly ValidationAttribute[] validators = [.. info.GetCustomAttributes<ValidationAttribute>()];

        public bool Accepts(object? argument)
        {
            if (argument is null)
                return isNullable;
            bool hasType = type.IsEnum
                ? Enum.GetUnderlyingType(type) == argument.GetType() && Enum.IsDefined(type, argument)
                : type == argument.GetType();
            if (!hasType)
                return false;
            foreach (var validator in validators)
            {
                if (!validator.IsValid(argument))
                    return false;
            }
            return true;
        }
    }
}
