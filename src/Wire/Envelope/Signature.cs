/*
 * Joins nonce and secret as "nonce=...&secret=..." and hashes the UTF-8 bytes with SHA-512; any
 * change of order, names or letter case gives other digits.
 */
using System.Security.Cryptography;
using System.Text;

namespace Qov;

public static class Signature
{
    /// <summary>128 upper-case hexadecimal digits.</summary>
    public static string OfNewUser(string nonce, string secret) =>
        Convert.ToHexString(SHA512.HashData(Encoding.UTF8.GetBytes($"nonce={nonce}&secret={secret}")));
}
