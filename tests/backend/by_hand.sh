#!/usr/bin/env bash
# Speaks to the program with nothing but curl and openssl: by_hand.sh PROGRAM LIVE SCRATCH
set -euo pipefail
trap 'echo "failed in line $LINENO: ${reply:-}" >&2' ERR
program=$1 live=$2
cd "$3"
COLD_MILE_APP_SECRET=$(openssl rand -hex 16)
export COLD_MILE_APP_KEY=by-hand COLD_MILE_APP_SECRET
openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 -nodes -subj /CN=test -days 2 \
    -addext subjectAltName=IP:127.0.0.1 -keyout key.pem -out cert.pem 2>/dev/null

start()
{
    exec 3< <(exec "$program" --database by_hand.db --live "$live" --certificate cert.pem --private-key key.pem 2>>log)
    server=$!
    read -r -t 60 -u 3 _ _ address
}

# post PATH MEMBERS
post()
{
    local message="{$2\"app_version\":\"1.0\",\"nonce\":\"$(openssl rand -hex 32)\"}" hash
    hash=$(printf %s "$message" | openssl dgst -sha1 -hmac "$COLD_MILE_APP_SECRET")
    reply=$(curl -sSf -m 60 --noproxy '*' --cacert cert.pem -H 'content-type: application/json' "$address$1" \
        --data-binary "{\"msg\":$message,\"key\":\"$COLD_MILE_APP_KEY\",\"hash\":\"${hash##* }\"}")
}

member() { [[ $reply =~ \"$1\":\"([^\"]*)\" ]] && echo "${BASH_REMATCH[1]}"; }

trap 'kill "$server"' EXIT
start
post /handshake ''
[ "$(member address)" = "$address" ]
status=0
curl -s -m 60 --noproxy '*' "$address/time" || status=$?
[ $status = 60 ] # the certificate is not trusted

post /user/login/create '"login":{"type":"guid"},'
token=$(member token)
[[ $reply =~ \"id\":([0-9]+) ]]
user=${BASH_REMATCH[1]}
post /user/login/login "\"login\":{\"type\":\"guid\",\"token\":\"$token\"},"
session=$(member session_id)
caller="\"session_id\":\"$session\","
post /inbox/v2//send_message/user "$caller\"user_id\":$user,"'"expiry_mins":60,"content":{"text":"Hello"},'
[ "$reply" = '{}' ]
post /user/state/update "$caller"'"state":{"version":"","data":{"svt":639012345678901234}},'
version=$(member version)

# What was confirmed outlives a kill, and so does the session.
kill -KILL "$server"
wait "$server" 2>/dev/null || true
start
post /user/state/load "$caller"
[ "$reply" = "{\"state\":{\"version\":\"$version\",\"data\":{\"svt\":639012345678901234}}}" ]
if grep -q -e "$token" -e "$session" -e "$COLD_MILE_APP_SECRET" by_hand.db* log; then
    echo "a secret is stored in the clear" >&2
    exit 1
fi
